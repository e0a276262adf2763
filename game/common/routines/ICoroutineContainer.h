#pragma once
#include "engine/base/Event.h"
#include "engine/loop/Routine.h"

namespace game {
using namespace engine;

/// Plays a queue of routines in order. Taken from the routine host and returned with Recycle.
class ICoroutineContainer {
public:
    virtual ~ICoroutineContainer() = default;
    virtual Event<>& OnComplete() = 0;  // the whole queue has been played
    virtual Event<>& OnStop() = 0;      // it was interrupted
    virtual bool IsPlaying() const = 0;
    virtual void Start(Routine routine) = 0;  // replaces whatever is playing
    virtual void Add(Routine routine) = 0;    // to the queue, even while it is playing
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
