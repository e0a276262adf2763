#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "game/units/movement/IUnitMovement.h"

namespace game {
namespace {

/// Makes its unit face a place, also while it may not move.
class rotateTest : public Component {
protected:
    void OnEnabled() override {
        if (auto* movement = Object().GetInParents<IUnitMovement>()) movement->LookAtTarget(dir, true);
    }

private:
    Vector3 dir{0};  // the place
    DESCRIBED(rotateTest)
};
DESCRIBE(rotateTest, dir)

}  // namespace
}  // namespace game
