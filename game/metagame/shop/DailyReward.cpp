#include "game/metagame/shop/DailyReward.h"

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/metagame/core/IDateTimeProvider.h"
#include "game/metagame/shop/IDailyRewardConfiguration.h"
#include "game/metagame/state/OfferStates.h"

namespace game {

DailyReward::DailyReward(std::shared_ptr<DailyRewardState> state, const IDailyRewardConfiguration* configuration,
                         const IDateTimeProvider* dateTimeProvider)
    : _configuration(AssertUtils::NotNull(configuration, "configuration")),
      _dateTimeProvider(AssertUtils::NotNull(dateTimeProvider, "dateTimeProvider")),
      _timer({AssertUtils::NotNull(state, "state"), &state->Timer}, dateTimeProvider) {}

ContentItem DailyReward::RewardItem() const { return _configuration.DailyReward(); }

void DailyReward::ClaimDailyReward() {
    if (!CanClaimDailyReward()) throw InvalidOperationError("Can't claim daily reward now");
    RefreshDailyRewardTimer();
}

void DailyReward::RefreshDailyRewardTimer() {
    const TimeSpan sinceMidnight{_dateTimeProvider.UtcNow().Ticks % OneDay.Ticks};
    _timer.Restart(_timer.IsStarted() ? OneDay : OneDay - sinceMidnight);
}

}  // namespace game
