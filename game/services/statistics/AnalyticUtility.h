#pragma once
#include <string>

#include "game/common/statistics/EventData.h"

namespace game {

class IContent;

struct AnalyticUtility {
    static EventData GetSystemMemoryEventData();  // "RAM", in megabytes
    /// "Cash 50", "Skin biker": what was granted. Empty for what no event tells, which is an error in the log.
    static std::string GetRewardString(const IContent& reward);
};

}  // namespace game
