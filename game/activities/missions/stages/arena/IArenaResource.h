#pragma once
#include "engine/base/Event.h"
#include "engine/base/Vector.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

class IGameObjectFactory;
class IUnit;

/// An object that units collect in an arena. It comes back after some time.
class IArenaResource {
public:
    virtual ~IArenaResource() = default;
    virtual Event<IArenaResource*, IUnit*>& OnCollected() = 0;
    virtual Event<IArenaResource*>& OnSpawned() = 0;
    virtual int Amount() const = 0;
    virtual bool IsActive() const = 0;
    virtual void Tick(float deltaTime) = 0;  // s
    virtual bool TryActivate() = 0;          // returns false if it is too early
    virtual SceneObject* View() const = 0;
    virtual Vector3 Position() const = 0;
    virtual void Destroy(IGameObjectFactory& factory) = 0;
};

}  // namespace game
