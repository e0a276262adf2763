// The area around something worth looking at.
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/headIK/IHeadTrack.h"

namespace game {
namespace {

/// Notifies anyone who comes near. It is on the target rather than on people, because they take their colliders into
/// cars.
class HeadLookArea : public Component {
protected:
    void OnTriggerEntered(Collider& own, Collider& other) override {
        if (IHeadTrack* head = HeadOf(other)) head->OnDetect(own);
    }
    void OnTriggerLeft(Collider& own, Collider& other) override {
        if (IHeadTrack* head = HeadOf(other)) head->OnLost(own);
    }

private:
    static IHeadTrack* HeadOf(const Collider& other) {
        const auto* unit = other.Object().Get<IUnit>();
        return unit == nullptr || !unit->HasAnimator() ? nullptr : unit->Animator()->HeadTrack();
    }

    DESCRIBED(HeadLookArea)
};
DESCRIBE(HeadLookArea)

}  // namespace
}  // namespace game
