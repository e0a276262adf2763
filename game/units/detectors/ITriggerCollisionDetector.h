#pragma once
#include "engine/base/Event.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

/// A sphere that reports colliders entering and leaving it.
class ITriggerCollisionDetector {
public:
    virtual ~ITriggerCollisionDetector() = default;
    virtual Event<SceneObject*>& OnEnter() = 0;
    virtual Event<SceneObject*>& OnExit() = 0;
    virtual bool IsActive() const = 0;
    virtual void SetIsActive(bool isActive) = 0;
    virtual SceneObject* GameObject() const = 0;
    virtual ITriggerCollisionDetector* SetRadius(float radius) = 0;
    virtual ITriggerCollisionDetector* SetLayer(int layer) = 0;
};

}  // namespace game
