#pragma once
#include "engine/base/Event.h"
#include "engine/loop/Routine.h"

namespace game {
using namespace engine;

/// Plays a queue of routines one after the other. Taken from the routine host and given back with Recycle.
class ICoroutineContainer {
public:
    virtual ~ICoroutineContainer() = default;
    virtual Event<>& OnComplete() = 0;  // the whole queue has been played
    virtual Event<>& OnStop() = 0;      // it was cut off
    virtual bool IsPlaying() const = 0;
    virtual void Start(Routine routine) = 0;  // cuts off what is playing
    virtual void Add(Routine routine) = 0;    // to the queue, which may be playing
    virtual bool TryStart() = 0;
    virtual void Stop() = 0;
    virtual void Recycle() = 0;
};

class ICoroutineRunner {
public:
    virtual ~ICoroutineRunner() = default;
    virtual bool IsExist() const = 0;
    virtual bool IsActive() const = 0;
    virtual Routine StartCoroutine(Routine routine) = 0;
    virtual void StopCoroutine(Routine routine) = 0;
    virtual ICoroutineContainer* GetContainer() = 0;
    virtual void ReturnContainer(ICoroutineContainer* container) = 0;
};

}  // namespace game
