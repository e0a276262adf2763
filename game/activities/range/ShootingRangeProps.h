#pragma once
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

namespace game {
using namespace engine;

class DestroyableProps;
class ShootingRangeReworkedController;

/// A prop that scores points, too.
class EnvironmentShootingTargetView : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void HandleDestroy(bool isDestroyed);

    DestroyableProps* _destroyableObject = nullptr;
    int score = 0;
    bool sendScore = true;
    bool moveDown = false;  // drops into place from above
    ShootingRangeReworkedController* _controller = nullptr;
    Tween _sequence;
    Subscription _destruction;

    DESCRIBED(EnvironmentShootingTargetView)
};

struct ShootingCarMoveConfig {
    float startDelay = 0;      // s, like all durations here
    bool needRotation = true;  // faces away from its end position
    Vector3 startPosition{0};
    float moveDuration = 0;
    Vector3 endPosition{0};
    float stayDuration = 0;
    Ease ease = Ease::OutQuad;
    int loop = -1;  // -1: forever

    DESCRIBED(ShootingCarMoveConfig)
};
/// Moves a car back and forth on the shooting range until it is destroyed.
class ShootingCarMover : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void HandleDestroy(bool) { _moveSequence.Kill(); }

    Ref<DestroyableProps> destroyableObject;
    ShootingCarMoveConfig _moveConfig;
    Tween _moveSequence;
    Subscription _destruction;

    DESCRIBED(ShootingCarMover)
};

}  // namespace game
