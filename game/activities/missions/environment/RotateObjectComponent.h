#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// Swings an object to and fro, or turns it on and on, for as long as it is on.
class RotateObjectComponent : public Component {
protected:
    void OnEnabled() override;

private:
    Routine RotateRoutine();
    Routine Swing(Vector3 offset);

    bool x = false, y = false, z = false;  // the axes that turn, of the object itself
    float startDelay = 0;                  // s
    Transform* movingObject = nullptr;
    float angleOffset = 0;                                  // degrees in one swing
    float rotateSpeed = 90;                                 // degrees per second
    bool continueCycle = false;                             // always the same way round
    AnimationCurve easingCurve = AnimationCurve::Linear();  // of a swing: time to angle, both 0 to 1
    float pauseDuration = 0;                                // s, after each swing
    int _currentIteration = 0;

    DESCRIBED(RotateObjectComponent)
};

}  // namespace game
