#pragma once
#include "game/metagame/entities/Timer.h"
#include "game/metagame/shop/IDailyReward.h"

namespace game {

class IDailyRewardConfiguration;
struct DailyRewardState;

class DailyReward final : public IDailyReward {
public:
    static constexpr TimeSpan OneDay = TimeSpan::FromSeconds(24 * 60 * 60);

    DailyReward(std::shared_ptr<DailyRewardState> state, const IDailyRewardConfiguration* configuration,
                const IDateTimeProvider* dateTimeProvider);

    ContentItem RewardItem() const override;
    ITimer& DailyRewardTimer() override { return _timer; }
    bool CanClaimDailyReward() const override { return _timer.IsExpired(); }
    void ClaimDailyReward() override;
    /// The first reward is due at the next midnight, each later one a day after the last claim.
    void RefreshDailyRewardTimer() override;

private:
    const IDailyRewardConfiguration& _configuration;
    const IDateTimeProvider& _dateTimeProvider;
    Timer _timer;
};

}  // namespace game
