#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/units/detectors/ITriggerCollisionDetector.h"

namespace engine {
class RigidBody;
class SphereCollider;
}  // namespace engine

namespace game {

class TriggerCollisionDetector : public Component, public ITriggerCollisionDetector {
public:
    Event<SceneObject*>& OnEnter() override { return _onEnter; }
    Event<SceneObject*>& OnExit() override { return _onExit; }
    bool IsActive() const override;
    void SetIsActive(bool isActive) override;
    SceneObject* GameObject() const override { return &Object(); }
    ITriggerCollisionDetector* SetRadius(float radius) override;
    ITriggerCollisionDetector* SetLayer(int layer) override;
    ITriggerCollisionDetector* Initialize();  // adds the parts needed for detection

protected:
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;

private:
    Event<SceneObject*> _onEnter, _onExit;
    Ref<RigidBody> rb;
    Ref<SphereCollider> sphereCollider;

    DESCRIBED(TriggerCollisionDetector)
};

}  // namespace game
