#pragma once
#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "engine/container/EntryPoints.h"

namespace game {
using namespace engine;

/// Moves one thing that a tornado holds.
class ITornadoGrabController : public IDisposable {
public:
    virtual Event<>& OnHandleDestroy() = 0;  // the thing is gone
    virtual Vector3 ObjectPosition() const = 0;
    virtual bool ReadyToThrow() const = 0;
    virtual void Init(Vector3 position) = 0;
    virtual void Simulate(Vector3 position, float deltaTime) = 0;
    virtual void Throw(Vector3 direction) = 0;
};

}  // namespace game
