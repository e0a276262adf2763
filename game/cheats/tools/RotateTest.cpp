#include "game/cheats/tools/RotateTest.h"

#include "engine/scene/SceneObject.h"
#include "game/units/movement/IUnitMovement.h"

namespace game {

DESCRIBE(rotateTest, dir)

void rotateTest::OnEnabled() {
    if (auto* movement = Object().GetInParents<IUnitMovement>()) movement->LookAtTarget(dir, true);
}

}  // namespace game
