#pragma once

namespace game {

/// What would end a program that hangs. Nobody answers it yet.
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
