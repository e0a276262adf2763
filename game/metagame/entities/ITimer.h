#pragma once
#include "engine/base/DateTime.h"

namespace game {
using namespace engine;

/// A wait in real time: it continues while the game is closed.
class ITimer {
public:
    virtual ~ITimer() = default;
    virtual bool IsExpired() const = 0;  // false until started
    virtual bool IsStarted() const = 0;
    virtual void Start(TimeSpan duration) = 0;
    virtual TimeSpan RemainingTime() const = 0;  // negative once it is over
    virtual float Progress() const = 0;          // up to 1
};
class IPausableTimer : public ITimer {
public:
    virtual bool IsPaused() const = 0;
    virtual void Pause() = 0;
    virtual void Resume() = 0;
    virtual void Stop() = 0;
};

}  // namespace game
