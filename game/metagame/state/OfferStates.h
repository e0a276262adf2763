#pragma once
#include <memory>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

/// Started if StartTime is set.
struct TimerState {
    DateTime StartTime;
    TimeSpan Duration;

    DESCRIBED(TimerState)
};

struct OfferState {
    OfferId Id;
    TimerState Timer;  // until it ends
    bool IsForciblyShown = false;

    DESCRIBED(OfferState)
};
struct OfferSetState {
    struct LogEntry {
        int Count = 0;
        DateTime LastTimestamp;

        DESCRIBED(LogEntry)
    };

    std::vector<std::shared_ptr<OfferState>> Offers;  // without the constant ones
    OrderedMap<OfferId, LogEntry> AcceptLog;

    DESCRIBED(OfferSetState)
};

struct ShopState {
    DateTime AdRefreshTime;  // when the shop's ad can be watched again

    DESCRIBED(ShopState)
};

// ---- never saved

struct DailyRewardState {
    TimerState Timer;
    bool IsShown = false;
};

}  // namespace game
