/*
 * Interfaces by which a service asks to be called at set points of its life; registering it under
 * one of them, with AsInterfaces or As, makes it findable by that key.
 */
#pragma once
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace engine {

struct IInitializable {
    virtual ~IInitializable() = default;
    virtual void Initialize() = 0;
};
struct IStartable {
    virtual ~IStartable() = default;
    virtual void Start() = 0;
};
struct IAsyncStartable {
    virtual ~IAsyncStartable() = default;
    virtual Task<> StartAsync(CancellationToken token) = 0;
};
struct ITickable {
    virtual ~ITickable() = default;
    virtual void Tick() = 0;
};
struct ILateTickable {
    virtual ~ILateTickable() = default;
    virtual void LateTick() = 0;
};
struct IFixedTickable {
    virtual ~IFixedTickable() = default;
    virtual void FixedTick() = 0;
};
// DescribeService takes this from the class itself, whichever types the service is registered as.
struct IDisposable {
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;
};

}  // namespace engine
