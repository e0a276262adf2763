#pragma once
#include "game/metagame/core/ContentItem.h"

namespace game {

class IDailyRewardConfiguration {
public:
    virtual ~IDailyRewardConfiguration() = default;
    virtual ContentItem DailyReward() const = 0;  // a new copy each time
    virtual float CharacterPartsMultiplier() const = 0;
};

}  // namespace game
