#pragma once
#include "game/common/Binding.h"
#include "game/metagame/core/IDateTimeProvider.h"

namespace game {

/// The real-time clock, which only advances when the test lets it.
struct TestClock final : Implements<IDateTimeProvider> {
    DateTime UtcNow() const override { return Now; }
    void Pass(double minutes) { Now = Now + Minutes(minutes); }
    static TimeSpan Minutes(double minutes) { return TimeSpan::FromSeconds(minutes * 60); }
    DateTime Now = DateTime::FromDate(2026, 3, 1);
};

}  // namespace game
