#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

struct Tier2EventFilterSettings {
    std::vector<std::string> ExcludeCountries;  // codes of countries whose players are left out
    std::vector<AnalyticEventId> excludedAnalyticEvents;

    DESCRIBED(Tier2EventFilterSettings)
};
struct Tier3EventFilterSettings : Tier2EventFilterSettings {
    std::vector<int> ExcludeUserSamples;  // numbers of samples whose players are left out

    DESCRIBED(Tier3EventFilterSettings)
};
struct ProductEventFilterConfig {
    Tier2EventFilterSettings Tier2;
    Tier3EventFilterSettings Tier3;

    DESCRIBED(ProductEventFilterConfig)
};

}  // namespace game
