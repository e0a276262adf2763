#include "game/units/ragdoll/KinematicActivator.h"

#include <array>

#include "engine/physics/Physics.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/UnitLayerUtility.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/ragdoll/IRagdoll.h"

namespace game {

DESCRIBE_DERIVED(KinematicActivator, UnitComponent, sphereCollider)

namespace {

bool IsCar(const Collider& other) { return other.Object().Layer() == UnitLayerUtility::CarLayer; }

IRagdoll* RagdollOf(IUnit* unit) {
    return unit != nullptr && unit->HasAnimator() ? unit->Animator()->Ragdoll() : nullptr;
}

}  // namespace

void KinematicActivator::OnEnabled() {
    if (sphereCollider == nullptr) return;
    std::array<Collider*, 16> cars;
    int count = Physics::OverlapSphere(GetTransform().Position(), sphereCollider->Radius(), MaskOf(Layer::Car), cars);
    if (count == 0) return;
    _detectedCarCount = count;
    if (IRagdoll* ragdoll = RagdollOf(Unit())) ragdoll->DisableKinematic();
}

void KinematicActivator::OnTriggerEntered(Collider&, Collider& other) {
    if (!IsCar(other)) return;
    ++_detectedCarCount;
    if (IRagdoll* ragdoll = RagdollOf(Unit())) ragdoll->DisableKinematic();
}

void KinematicActivator::OnTriggerLeft(Collider&, Collider& other) {
    if (IsCar(other) && --_detectedCarCount <= 0) Reset();
}

void KinematicActivator::Reset() {
    _detectedCarCount = 0;
    if (IRagdoll* ragdoll = RagdollOf(Unit())) ragdoll->TryEnableKinematic();
}

}  // namespace game
