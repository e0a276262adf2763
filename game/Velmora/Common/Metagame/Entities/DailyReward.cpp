/*
 * Combines the configured reward with a timer kept in the saved state, which decides when the
 * reward can be claimed.
 */
#include "game/Velmora/Common/Metagame/Entities/DailyReward.h"

#include "engine/base/Errors.h"
#include "game/Velmora/Common/Metagame/Configuration/IDailyRewardConfiguration.h"
#include "game/Velmora/Common/Metagame/State/OfferStates.h"
#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"

namespace game {

// The timer pointer shares ownership of the whole state, which is checked for null before the
// address is taken.
DailyReward::DailyReward(std::shared_ptr<DailyRewardState> state, const IDailyRewardConfiguration* configuration,
                         const IDateTimeProvider* dateTimeProvider)
    : _configuration(AssertUtils::NotNull(configuration, "configuration")),
      _timer({AssertUtils::NotNull(state, "state"), &state->Timer}, dateTimeProvider) {}

ContentItem DailyReward::RewardItem() const { return _configuration.DailyReward(); }

// Only restarts the timer; the caller has to grant RewardItem itself.
void DailyReward::ClaimDailyReward() {
    if (!CanClaimDailyReward()) throw InvalidOperationError("Can't claim daily reward now");
    RefreshDailyRewardTimer();
}

}  // namespace game
