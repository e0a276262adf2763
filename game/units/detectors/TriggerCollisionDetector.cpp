#include "game/units/detectors/TriggerCollisionDetector.h"

#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(TriggerCollisionDetector)

bool TriggerCollisionDetector::IsActive() const { return Object().IsActiveInHierarchy(); }
void TriggerCollisionDetector::SetIsActive(bool isActive) { Object().SetActive(isActive); }

ITriggerCollisionDetector* TriggerCollisionDetector::SetRadius(float radius) {
    sphereCollider->SetRadius(radius);
    return this;
}

ITriggerCollisionDetector* TriggerCollisionDetector::SetLayer(int layer) {
    Object().SetLayer(layer);
    return this;
}

ITriggerCollisionDetector* TriggerCollisionDetector::Initialize() {
    rb = Object().Add<RigidBody>();
    rb->SetKinematic(true);
    rb->SetUsesGravity(false);
    sphereCollider = Object().Add<SphereCollider>();
    sphereCollider->SetTrigger(true);
    return this;
}

void TriggerCollisionDetector::OnTriggerEntered(Collider&, Collider& other) { _onEnter(&other.Object()); }
void TriggerCollisionDetector::OnTriggerLeft(Collider&, Collider& other) { _onExit(&other.Object()); }

}  // namespace game
