#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// Swings an object back and forth, or keeps turning it, while enabled.
class RotateObjectComponent : public Component {
protected:
    void OnEnabled() override;

private:
    Routine RotateRoutine();
    Routine Swing(Vector3 offset);

    bool x = false, y = false, z = false;  // which of the object's own axes turn
    float startDelay = 0;                  // s
    Transform* movingObject = nullptr;
    float angleOffset = 0;                                  // degrees per swing
    float rotateSpeed = 90;                                 // degrees per second
    bool continueCycle = false;                             // always turns in the same direction
    AnimationCurve easingCurve = AnimationCurve::Linear();  // for one swing: maps time to angle, both 0 to 1
    float pauseDuration = 0;                                // s, after each swing
    int _currentIteration = 0;

    DESCRIBED(RotateObjectComponent)
};

}  // namespace game
