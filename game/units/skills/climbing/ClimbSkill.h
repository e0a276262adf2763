#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Subscription.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/skills/AbstractActiveSkill.h"

namespace engine {
class Transform;
}

namespace game {

/// An animation that carries a body over or onto something: by root motion, and for the remaining distance along two
/// curves. The unit falls if the obstacle moves away or the skill is interrupted.
class ClimbSkill : public AbstractActiveSkill {
public:
    void Interrupt() override;

protected:
    struct Way {
        AnimatorTriggerInfo Animation;
        const AnimationCurve& VerticalCurve;    // share of the height covered, over the animation
        const AnimationCurve& HorizontalCurve;  // share of the length covered
        Vector3 Rise{0};
        Vector3 Length{0};
        float BackwardScale = 1;  // for steps where a curve falls
    };

    ClimbSkill(IUnit* unit, const ActiveSkillModel& data);
    ~ClimbSkill() override;
    void OnUse(ButtonState buttonState) override;
    void FinalizeSkill() override;
    void Watch(Transform* obstacle);
    Routine Follow(Way way);  // for the length of the animation

private:
    void UpdateRoot(Vector3 rootPosition, Quaternion rootRotation);

    ICoroutineContainer& _transformMoveDetector;
    Subscription _rootUpdates;
};

}  // namespace game
