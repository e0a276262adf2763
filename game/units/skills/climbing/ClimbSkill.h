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

/// An animation that carries a body over or onto something: with its own root, and the rest of the way along two
/// curves. The unit falls when the thing moves away meanwhile, or when it is interrupted.
class ClimbSkill : public AbstractActiveSkill {
public:
    void Interrupt() override;

protected:
    struct Way {
        AnimatorTriggerInfo Animation;
        const AnimationCurve& VerticalCurve;    // share of the rise that is done, over the animation
        const AnimationCurve& HorizontalCurve;  // share of the length
        Vector3 Rise{0};
        Vector3 Length{0};
        float BackwardScale = 1;  // of steps where a curve falls
    };

    ClimbSkill(IUnit* unit, const ActiveSkillModel& data);
    ~ClimbSkill() override;
    void OnUse(ButtonState buttonState) override;
    void FinalizeSkill() override;
    void Watch(Transform* obstacle);
    Routine Follow(Way way);  // as long as the animation lasts

private:
    void UpdateRoot(Vector3 rootPosition, Quaternion rootRotation);

    ICoroutineContainer& _transformMoveDetector;
    Subscription _rootUpdates;
};

}  // namespace game
