#pragma once
#include "engine/base/Event.h"

// Options of the debug panel that the game reads.

namespace game {
using namespace engine;

class ICombatMessagesCheatOptions {
public:
    virtual ~ICombatMessagesCheatOptions() = default;
    virtual bool IsEnabled() const = 0;
};
class ICrimeStarsCheatOptions {
public:
    virtual ~ICrimeStarsCheatOptions() = default;
    virtual bool ShowTotalCrime() const = 0;
};
class IDayNightCycleCheatOptions {
public:
    virtual ~IDayNightCycleCheatOptions() = default;
    virtual bool ShowTime() const = 0;
};
class IAnalyticsCheatOptions {
public:
    virtual ~IAnalyticsCheatOptions() = default;
    virtual bool LogAnalyticsEvents() const = 0;
};
class IMinimapCheatOptions {
public:
    virtual ~IMinimapCheatOptions() = default;
    virtual bool IsSmallMap() const = 0;
    virtual float ScrollSpeed() const = 0;
    virtual float ZoomSpeed() const = 0;
};
/// Health shown as a number over its owner.
class INumericHealthBarCheatOptions {
public:
    virtual ~INumericHealthBarCheatOptions() = default;
    virtual bool EnableForCars() const = 0;
    virtual bool EnableForUnits() const = 0;
    virtual bool EnableForBarrels() const = 0;
    virtual Event<bool>& OnEnableForCarsChanged() = 0;
    virtual Event<bool>& OnEnableForUnitsChanged() = 0;
    virtual Event<bool>& OnEnableForBarrelsChanged() = 0;
};
class ISafeHouseCheatOptions {
public:
    virtual ~ISafeHouseCheatOptions() = default;
    virtual float DropCashNextShapeDelay() const = 0;  // s
    virtual int DropCashMaxAmount() const = 0;
    virtual int OneDropPerSaveCashAmount() const = 0;
};
class IVehicleCheatOptions {
public:
    virtual ~IVehicleCheatOptions() = default;
    virtual bool UseJoystick() const = 0;
};

}  // namespace game
