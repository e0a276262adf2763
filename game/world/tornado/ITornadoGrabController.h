#pragma once
#include <memory>
#include <set>

#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "engine/container/EntryPoints.h"

namespace engine {
class Collider;
}

namespace game {
using namespace engine;

struct TornadoSettings;

/// Moves one thing that a tornado holds. Destroyed when nobody holds it any more.
class ITornadoGrabController : public IDisposable {
public:
    virtual Event<>& OnHandleDestroy() = 0;  // the thing no longer exists
    virtual Vector3 ObjectPosition() const = 0;
    virtual bool ReadyToThrow() const = 0;
    virtual void Init(Vector3 position) = 0;
    virtual void Simulate(Vector3 position, float deltaTime) = 0;
    virtual void Throw(Vector3 direction) = 0;
};
class ITornadoGrabControllerFactory {
public:
    virtual ~ITornadoGrabControllerFactory() = default;
    /// Returns nullptr if it can't be caught or is already held; `id` is then 0.
    virtual std::shared_ptr<ITornadoGrabController> TryCreate(const std::set<int>& heldIds,
                                                              const TornadoSettings& settings, Collider& collider,
                                                              int& id) = 0;
};

}  // namespace game
