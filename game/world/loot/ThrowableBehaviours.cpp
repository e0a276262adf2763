/*
 * Moves a thrown pickup in one of three ways: a tweened jump to a landing point with an optional
 * idle tween afterwards, a tweened flight along a height curve, or a physical impulse. The tweened
 * ways call Stop before starting, so that a reused pickup isn't pulled by two motions at once.
 */
#include "game/world/loot/ThrowableBehaviours.h"

#include <algorithm>
#include <array>
#include <limits>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(TweenThrowableBehaviour, jumpOutDuration, jumpOutHeight, jumpOutRadius, leastRadius, obstacleLayer,
         groundLayer)
DESCRIBE(NonRigidbodyThrowableBehaviour, throwCurve, throwHeight, throwDistance, throwDuration)
DESCRIBE(RigidbodyThrowableBehaviour, eulerRotation, throwForce, topDropAngle)

void TweenThrowableBehaviour::Throw(Transform& target) {
    Stop();
    auto* tweenable = target.Object().Get<ITweenable>();
    Transform& root = tweenable ? tweenable->Root() : target;
    _jump = Tween::Sequence();
    _jump.Append(Tween::Jump(root, FindLandingPoint(target.Position()), jumpOutHeight, jumpOutDuration));
    // The idle tween waits for the end of the jump, since both may move the same object.
    if (tweenable) _jump.AppendCallback({&target, [this, tweenable] { StartIdle(*tweenable); }});
}

Vector3 TweenThrowableBehaviour::FindLandingPoint(Vector3 from) const {
    constexpr int MostTries = 16;  // after that, it lands where it is
    constexpr Vector3 Lift{0, 0.2f, 0};
    std::array<RayHit, 1> hit;
    Vector3 landing = from;
    for (int i = 0; i < MostTries; ++i) {
        const Vector2 aim = Random::InsideUnitCircle();
        // The lower bound prevents a division by zero when the aim is the exact centre.
        const float length = std::max(Length(aim), 0.01f);
        // Stretches the aim to a distance between the two radii. With radii 1 and 3, an aim of
        // length 0.5 lands 2 away.
        const Vector2 way = aim * (Lerp(leastRadius, jumpOutRadius, length) / length);
        const Vector3 offset{way.x, 0, way.y};
        // Checks farther than the longest jump, 4.5 for a radius of 3, so a wall just behind the
        // landing point also rules this direction out.
        if (Physics::Raycast(from, offset, 1.5f * jumpOutRadius, obstacleLayer, hit, Triggers::Ignore) > 0) continue;
        landing = from + offset;
        break;
    }
    // Starts slightly above the point, so that ground at the very same height is still found.
    const bool isGround = Physics::Raycast(landing + Lift, {0, -1, 0}, std::numeric_limits<float>::max(), groundLayer,
                                           hit, Triggers::Ignore) > 0;
    return isGround ? hit[0].Point : landing;
}

void TweenThrowableBehaviour::StartIdle(ITweenable& tweenable) {
    std::optional<Tween> tween = tweenable.GetTween();
    if (!tween) return;
    _idle = tween->SetLoops(-1);
    // Pause may have come during the jump, before there was an idle tween; the flag carries it
    // over.
    if (_isIdlePaused) _idle.Pause();
}
void TweenThrowableBehaviour::Pause() {
    _isIdlePaused = true;
    _idle.Pause();
}
void TweenThrowableBehaviour::Resume() {
    _isIdlePaused = false;
    _idle.Play();
}
void TweenThrowableBehaviour::Stop() {
    _jump.Kill();
    _idle.Kill();
    // Cleared so that the next throw doesn't start with a paused idle tween.
    _isIdlePaused = false;
}

void NonRigidbodyThrowableBehaviour::Throw(Transform& target) {
    Stop();
    const Vector3 start = target.Position();
    // Both factors are random, so landings gather near the start and stay within throwDistance.
    const Vector2 way = Random::InsideUnitCircle() * Random::Range(0.0f, throwDistance);
    _flight = Tween::Value(0, 1, throwDuration,
                           {&target, [this, &target, start, way](float share) {
                                const float height = throwCurve.Evaluate(share) * throwHeight;
                                target.SetPosition(start + Vector3{way.x * share, height, way.y * share});
                            }});
    // Time has to pass evenly here, because throwCurve alone shapes the height.
    _flight.SetEase(Ease::Linear);
}

void RigidbodyThrowableBehaviour::Throw(Transform& target) {
    auto* body = target.Object().Get<RigidBody>();
    if (!body) return;
    // Acts as a share between sideways and up, not as degrees: 0 throws flat along x, 0.5 at 45
    // degrees, 1 straight up.
    const float up = Random::In(topDropAngle);
    // Converts degrees to radians, so 180 becomes about 3.14 per second.
    body->SetAngularVelocity({0, Random::In(eulerRotation) / DegreesPerRadian, 0});
    // Removes what is left of an earlier motion, so that the impulse alone sets the speed.
    body->SetVelocity(Vector3{0});
    body->AddForce(Normalized(Vector3{1 - up, up, 0}) * Random::In(throwForce), ForceMode::Impulse);
}

}  // namespace game
