#include "game/units/movement/MovementUtility.h"

#include "engine/base/Geometry.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/state/IUnitState.h"

namespace game {

void MovementUtility::ApplyRootMotion(IUnitAnimator* unitAnimator, IUnitBody& unitBody) {
    if (unitAnimator == nullptr || !unitAnimator->ApplyRootMotion()) return;
    Transform& skin = *unitAnimator->SkinTransform();
    const Vector3 offset = skin.LocalPosition();
    if (IsSamePlace(offset, Vector3{0})) return;
    skin.SetLocalPosition(Vector3{0});
    unitBody.Move(FromToRotation({0, 0, 1}, unitBody.Forward()) * offset);
}

void MovementUtility::AddMovingAttribute(IUnitState& unitState) {
    unitState.Attributes()->TryApply(UnitAttributesUtility::Moving);
}
void MovementUtility::RemoveMovingAttribute(IUnitState& unitState) {
    unitState.Attributes()->TryRemove(UnitAttributesUtility::Moving);
}

void MovementUtility::LookAtTarget(IUnitMovement& movement, const SceneObject* target, bool ignoreState) {
    if (target != nullptr) movement.LookAtTarget(target->GetTransform().Position(), ignoreState);
}

bool MovementUtility::IsCollidedWithGround(const IUnitBody& unitBody, std::uint32_t walkableLayer, bool canMove,
                                           std::span<Collider*> colliders) {
    const Vector3 velocity = unitBody.Velocity(), position = unitBody.Position();
    const float radius = unitBody.Radius();
    const Vector3 ahead = Normalized(Vector3{velocity.x, 0, velocity.z}) * (radius * radius * 0.5f);
    const Vector3 points[] = {position, position + (canMove ? ahead : Vector3{0, radius / 2.2f, 0})};
    for (Vector3 point : points) {
        const int count = Physics::OverlapSphere(point, radius, walkableLayer, colliders, Triggers::Ignore);
        for (int i = 0; i < count; ++i) {
            const SceneObject& object = colliders[static_cast<std::size_t>(i)]->Object();
            if (&object.GetTransform() != unitBody.Transform() && object.IsActiveInHierarchy()) return true;
        }
    }
    return false;
}

}  // namespace game
