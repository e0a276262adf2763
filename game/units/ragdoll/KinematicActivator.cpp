#include "game/units/ragdoll/KinematicActivator.h"

#include <algorithm>
#include <array>

#include "engine/base/Geometry.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/UnitLayerUtility.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE_DERIVED(KinematicActivator, UnitComponent, sphereCollider)

namespace {

bool IsCar(const Collider& other) { return other.Object().Layer() == UnitLayerUtility::CarLayer; }

IRagdoll* RagdollOf(IUnit* unit) {
    return unit != nullptr && unit->HasAnimator() ? unit->Animator()->Ragdoll() : nullptr;
}

bool IsInVehicle(const IUnit* unit) {
    return unit != nullptr && unit->State() != nullptr && unit->State()->InVehicle();
}

}  // namespace

void KinematicActivator::OnEnabled() {
    if (sphereCollider == nullptr) return;
    sphereCollider->SetFeltLayers(MaskOf(Layer::Car));
    std::array<Collider*, 16> cars;
    const int count =
        Physics::OverlapSphere(GetTransform().Position(), sphereCollider->Radius(), MaskOf(Layer::Car), cars);
    _cars.assign(cars.begin(), cars.begin() + count);
}

void KinematicActivator::OnUpdate() {
    if (_cars.empty()) return;
    // Somebody in a car is always near its colliders, but safe inside.
    const bool isInDanger = !IsInVehicle(Unit()) && std::ranges::any_of(_cars, [](const Ref<Collider>& car) {
        constexpr float Standing = 0.5f;  // m/s
        const RigidBody* body = car ? car->Body() : nullptr;
        return body != nullptr && !body->IsSleeping() && Length(body->Velocity()) > Standing;
    });
    IRagdoll* ragdoll = RagdollOf(Unit());
    if (ragdoll == nullptr || ragdoll->ParentRigb() == nullptr) return;
    // Somebody lying there already has loose limbs. While he gets up they are stiff, and would stop a car like a post.
    if (ragdoll->IsRagdolled() && !ragdoll->ParentRigb()->IsKinematic()) return;
    // Reads the current state, as somebody who has got up is stiff again.
    if (isInDanger != ragdoll->ParentRigb()->IsKinematic()) return;
    if (isInDanger) {
        ragdoll->DisableKinematic();
    } else {
        ragdoll->TryEnableKinematic();
    }
}

void KinematicActivator::OnTriggerEntered(Collider&, Collider& other) {
    if (!IsCar(other) || std::ranges::find(_cars, &other) != _cars.end()) return;
    _cars.emplace_back(&other);
    OnUpdate();
}

void KinematicActivator::OnTriggerLeft(Collider&, Collider& other) {
    std::erase(_cars, &other);
    if (_cars.empty()) Reset();
}

void KinematicActivator::Reset() {
    _cars.clear();
    if (IRagdoll* ragdoll = RagdollOf(Unit())) ragdoll->TryEnableKinematic();
}

}  // namespace game
