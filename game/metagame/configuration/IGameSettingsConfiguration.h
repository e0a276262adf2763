#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class IGameSettingsConfiguration {
public:
    virtual ~IGameSettingsConfiguration() = default;
    virtual float SlowMotionDuration() const = 0;  // s, after a hit
    virtual bool DisallowPlayOffline() const = 0;
    virtual float OffInternetInterval() const = 0;  // s without a network until the popup shows
    virtual Vector2 JoystickPosition() const = 0;
    virtual void SetJoystickPosition(Vector2 value) = 0;
    virtual float PerformanceTrackingRestartPeriod() const = 0;  // s
    virtual bool InGameEventTrackEnabled() const = 0;
    virtual float InGameEventTrackSendPeriod() const = 0;  // s
    virtual float PerformanceTrackingPeriod() const = 0;   // s
};

}  // namespace game
