#pragma once
#include "game/metagame/core/ContentItem.h"
#include "game/metagame/entities/ITimer.h"

namespace game {

class IDailyReward {
public:
    virtual ~IDailyReward() = default;
    virtual ContentItem RewardItem() const = 0;
    virtual ITimer& DailyRewardTimer() = 0;  // until the next one
    virtual bool CanClaimDailyReward() const = 0;
    virtual void ClaimDailyReward() = 0;  // starts the wait for the next one; an error if this one isn't due
    virtual void RefreshDailyRewardTimer() = 0;
};

}  // namespace game
