#pragma once
#include <string>

#include "game/common/statistics/EventData.h"

namespace game {

class IContent;

struct AnalyticUtility {
    static EventData GetSystemMemoryEventData();  // "RAM", in megabytes
    /// Names the reward, like "Cash 50" or "Skin biker". Empty for an unsupported one, which is also logged as an
    /// error.
    static std::string GetRewardString(const IContent& reward);
};

}  // namespace game
