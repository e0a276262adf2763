#include "game/metagame/state/OfferStates.h"

namespace game {

DESCRIBE(TimerState, StartTime, Duration)
DESCRIBE(OfferState, Id, Timer, IsForciblyShown)
DESCRIBE(OfferSetState::LogEntry, Count, LastTimestamp)
DESCRIBE(OfferSetState, Offers, AcceptLog)
DESCRIBE(ShopState, AdRefreshTime)

}  // namespace game
