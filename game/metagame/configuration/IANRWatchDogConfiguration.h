#pragma once

namespace game {

/// Settings for ending a program that hangs. Nothing implements it yet.
class IANRWatchDogConfiguration {
public:
    virtual ~IANRWatchDogConfiguration() = default;
    virtual bool IsEnabled() const = 0;
    virtual int DisableForDeviceRAMInMb() const = 0;
    virtual int ANRTimeoutMs() const = 0;
    virtual bool KillAppOnTrigger() const = 0;
    virtual int DisableKillAppForDeviceRAMInMb() const = 0;
};

}  // namespace game
