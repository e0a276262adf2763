#pragma once

namespace game {

struct ContentItem;

class IDailyRewardService {
public:
    virtual ~IDailyRewardService() = default;
    virtual bool CanClaimDailyReward() = 0;
    virtual ContentItem ClaimDailyReward() = 0;  // granted and saved
    virtual void RefreshDailyRewardTimer() = 0;
};

}  // namespace game
