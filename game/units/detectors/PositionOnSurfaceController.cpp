#include "game/units/detectors/PositionOnSurfaceController.h"

#include "engine/animation/Animator.h"
#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/common/LayerUtility.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE_DERIVED(PositionOnSurfaceController, UnitComponent, maxMoveSpeed)

namespace {

constexpr float MinSqrMagnitudToMove = 0.003f;  // (m/s)²: anything slower than 6 cm/s is saved up

}  // namespace

void PositionOnSurfaceController::OnMoved() {
    if (!CanMoveUnit()) {
        cachedSurfaceId = 0;
        return;
    }
    TryCacheSurface(*Unit()->State()->WalkingSurface());
    TryMoveUnit(GetSurfaceOffset());
}

bool PositionOnSurfaceController::CanMoveUnit() const {
    const Transform* surface = Unit()->State()->WalkingSurface();
    if (surface == nullptr || !Unit()->IsActive()) return false;
    return !LayerUtility::Includes(Unit()->Movement()->Settings()->NotSyncPositionSurfacesLayer(),
                                   surface->Object().Layer());
}

void PositionOnSurfaceController::TryCacheSurface(Transform& surface) {
    if (surface.Object().InstanceId() == cachedSurfaceId) return;
    cachedSurfaceId = surface.Object().InstanceId();
    cachedSurface = &surface;
    previousSurfacePosition = surface.Position();
    cachedDistance = Vector3{0};  // otherwise, jumping off a car would make him slide on along the street
}

Vector3 PositionOnSurfaceController::GetSurfaceOffset() {
    Vector3 position = cachedSurface->Position();
    Vector3 offset = position - previousSurfacePosition;
    previousSurfacePosition = position;
    return offset;
}

// Movement that was blocked, too fast or too small is made up for in later steps.
void PositionOnSurfaceController::TryMoveUnit(Vector3 offset) {
    Vector3 target = offset + cachedDistance;
    Vector3 step = MoveTowards(Vector3{0}, target, maxMoveSpeed * Clock::Delta());
    IUnitBody* body = Unit()->Body();
    Vector3 before = body->Transform()->Position();
    const float smallest = MinSqrMagnitudToMove * Clock::Delta() * Clock::Delta();
    if (SquaredLength(step) >= smallest) body->Move(step);
    const Vector3 moved = body->Transform()->Position() - before;
    cachedDistance = target - moved;
    Animator* animator = Unit()->HasAnimator() ? Unit()->Animator()->AnimatorController() : nullptr;
    if (animator != nullptr) animator->Carry(moved);
}

}  // namespace game
