#include "game/units/acrobatics/AcrobaticProbes.h"

#include "engine/base/Geometry.h"
#include "engine/loop/Waits.h"
#include "game/common/routines/ICoroutineContainer.h"

namespace game {

namespace {

Routine CheckTransformMovementRoutine(Ref<Transform> transform, Delegate<void()> action, float tolerance) {
    if (transform == nullptr) co_return;
    Vector3 start = transform->Position();
    for (; transform != nullptr; co_await NextFrame{}) {
        if (SquaredLength(transform->Position() - start) < tolerance * tolerance) continue;
        action();
        co_return;
    }
}

}  // namespace

void AcrobaticUtility::CheckTransformMovement(ICoroutineContainer& container, Transform* transform,
                                              Delegate<void()> action, float tolerance) {
    container.Start(CheckTransformMovementRoutine(transform, std::move(action), tolerance));
}

}  // namespace game
