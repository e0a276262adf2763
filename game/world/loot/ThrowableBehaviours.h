#pragma once
#include <cstdint>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "game/units/loot/Throwable.h"

namespace engine {
class RigidBody;
}

namespace game {

/// Makes the thing hop to a free place on the ground nearby.
class TweenThrowableBehaviour final : public IThrowableBehaviour {
public:
    void Throw(Transform& target) override;
    void Resume() override;
    void Pause() override;
    void Stop() override;

private:
    Vector3 FindLandingPoint(Vector3 from) const;
    void StartIdle(ITweenable& tweenable);

    float jumpOutDuration = 1.5f;     // s
    float jumpOutHeight = 2;          // m
    float jumpOutRadius = 3;          // m
    float leastRadius = 0;            // m; it doesn't land nearer than this
    std::uint32_t obstacleLayer = 0;  // things it can't hop through
    std::uint32_t groundLayer = 0;    // things it can land on
    Tween _jump, _idle;
    bool _isIdlePaused = false;

    DESCRIBED(TweenThrowableBehaviour)
};

/// Makes the thing fly along an authored arc, through everything.
class NonRigidbodyThrowableBehaviour final : public IThrowableBehaviour {
public:
    void Throw(Transform& target) override;
    void Resume() override { _flight.Play(); }
    void Pause() override { _flight.Pause(); }
    void Stop() override { _flight.Kill(); }

private:
    AnimationCurve throwCurve;  // height over the flight
    float throwHeight = 0;      // m, times the curve
    float throwDistance = 0;    // m, the longest throw
    float throwDuration = 0;    // s
    Tween _flight;

    DESCRIBED(NonRigidbodyThrowableBehaviour)
};

/// Leaves the thing's flight to physics.
class RigidbodyThrowableBehaviour final : public IThrowableBehaviour {
public:
    void Throw(Transform& target) override;
    void Resume() override {}
    void Pause() override {}
    void Stop() override {}

private:
    // Random values between the two numbers:
    Vector2 eulerRotation{600, 1500};  // degrees per second, about the vertical axis
    Vector2 throwForce{6, 9};          // N s
    Vector2 topDropAngle{0.7f, 0.9f};  // upward share

    DESCRIBED(RigidbodyThrowableBehaviour)
};

}  // namespace game
