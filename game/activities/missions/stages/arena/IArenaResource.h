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

/// Something to collect in an arena. It returns some time after it was taken.
class IArenaResource {
public:
    virtual ~IArenaResource() = default;
    virtual Event<IArenaResource*, IUnit*>& OnCollected() = 0;
    virtual Event<IArenaResource*>& OnSpawned() = 0;
    virtual int Amount() const = 0;
    virtual bool IsActive() const = 0;
    virtual void Tick(float deltaTime) = 0;  // s
    virtual bool TryActivate() = 0;          // false: not yet time
    virtual SceneObject* View() const = 0;
    virtual Vector3 Position() const = 0;
    virtual void Destroy(IGameObjectFactory& factory) = 0;
};

}  // namespace game
