/*
 * Moves a person along a route with a character controller and hands it to a ragdoll after a hard
 * fall. OnUpdate chooses by state: Walk covers standing, walking and falling, Lie waits for the
 * ragdoll to settle, and StandUp waits out the clip before the controller takes over again.
 * PlanWay turns the current stop into corners, and runs again when a stop is reached or the person
 * is back on its feet. A fall leaves _stop alone, so the route resumes where it broke off.
 */
#include "game/yard/YardPerson.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/animation/Animator.h"
#include "engine/loop/Clock.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RagdollRig.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/units/animator/UnitAnimatorUtility.h"

namespace game {

DESCRIBE(YardStop, Place, IsStraight)
DESCRIBE(YardPerson, WalkSpeed, HardFall, StandUpSeconds, Route)

namespace {

constexpr float Gravity = 18;   // m/s²; more than for things, as it looks right
constexpr float OnGround = -2;  // m/s, keeps the feet down
constexpr float TurnSpeed = 8;  // 1/s, how quickly the rest of a turn shrinks
constexpr float Near = 0.15f;   // m; within this distance a corner counts as reached

}  // namespace

void YardPerson::OnStart() {
    _body = Object().Get<CharacterController>();
    _animator = Object().GetInChildren<Animator>();
    // Without a hip bone, _limbs and _hips stay null; the person can still walk and drop, but
    // FallOver does nothing.
    if (_animator != nullptr && _animator->Bone(HumanBone::Hips) != nullptr) {
        _animator->SetAppliesRootMotion(false);
        std::vector<Transform*> bones;
        for (int i = 0; i < HumanBoneCount; ++i) bones.push_back(_animator->Bone(static_cast<HumanBone>(i)));
        _hips = bones[0];
        _limbs = _animator->Object().GetOrAdd<RagdollRig>();
        if (_limbs->Bodies().empty()) _limbs->Build(bones);
        _limbs->SetLayer(static_cast<int>(Layer::Ragdoll));
    }
    if (!Route.empty()) PlanWay();
}

// Replaces the whole route. If the person is lying or getting up, its state stays as it is, and
// StandUp plans again before it walks on.
void YardPerson::WalkTo(Vector3 place, bool isStraight) {
    Route = {{place, isStraight}};
    _stop = 0;
    PlanWay();
}

void YardPerson::PlanWay() {
    _way.clear();
    if (_stop >= Route.size()) {
        if (_state == State::Walking) _state = State::Standing;
        return;
    }
    const YardStop& stop = Route[_stop];
    if (!stop.IsStraight) {
        const NavigationFilter people{Navigation::Agent("Humanoid"), ~0u};
        std::vector<Vector3> corners;
        Navigation::FindPath(GetTransform().Position(), stop.Place, people, corners);
        // Stored backwards, so that Walk can drop a reached corner with pop_back.
        _way.assign(corners.rbegin(), corners.rend());
    }
    // Serves straight stops and also a search that gave no corners: the person then heads directly
    // for the place.
    if (_way.empty()) _way = {stop.Place};
    if (_state == State::Standing) _state = State::Walking;
}

void YardPerson::OnUpdate() {
    const float seconds = Clock::Delta();
    if (_body == nullptr || seconds <= 0) return;
    if (_state == State::Lying)
        Lie(seconds);
    else if (_state == State::StandingUp)
        StandUp();
    else
        Walk(seconds);
}

void YardPerson::Walk(float seconds) {
    Vector3 step{0};
    const Vector3 here = GetTransform().Position();
    if (_state == State::Walking) {
        // Height is left out, so a corner above or below the feet also counts as reached. Several
        // close corners can go in one frame.
        while (!_way.empty() && glm::length(Vector2{_way.back().x - here.x, _way.back().z - here.z}) < Near)
            _way.pop_back();
        if (_way.empty()) {
            ++_stop;
            PlanWay();
        }
    }
    const bool walks = _state == State::Walking && !_way.empty();
    if (walks) {
        const Vector3 way{_way.back().x - here.x, 0, _way.back().z - here.z};
        // PlanWay may just have put a corner right underfoot; the lower limit avoids dividing by
        // zero then.
        const Vector3 heading = way / std::max(glm::length(way), 1e-4f);
        // Cut to the distance left, so as not to overshoot: 1.4 m/s over 0.1 s gives 0.14 m, but
        // only 0.05 m if the corner is that near.
        step = heading * std::min(WalkSpeed * seconds, glm::length(way));
        GetTransform().SetForward(glm::mix(GetTransform().Forward(), heading, std::min(1.0f, TurnSpeed * seconds)));
    }
    if (_animator != nullptr) {
        _animator->SetFloat(UnitAnimatorUtility::InputMagnitudeHash, walks ? UnitAnimatorUtility::walkSpeed : 0, 0.06f,
                            seconds);
        _animator->SetBool(UnitAnimatorUtility::IsGroundedParameterHash, _body->IsGrounded());
    }
    _fallSpeed = _body->IsGrounded() ? OnGround : _fallSpeed - Gravity * seconds;
    _body->Move(step + Vector3{0, _fallSpeed * seconds, 0});
    if (_body->IsGrounded()) {
        if (_state == State::Falling) {
            _state = State::Standing;
            PlanWay();
        }
        // Refreshed in each frame that ends on the ground, so in the air it keeps the height of
        // the last contact.
        _fallsFrom = GetTransform().Position().y;
        return;
    }
    // After a small step down, the person carries on with what it was doing; a real fall interrupts that.
    const float fallen = _fallsFrom - GetTransform().Position().y;
    // This is checked in the air, not on landing. With HardFall at 2, more than 1 m knocks the
    // person over, and more than 0.5 m only makes it fall.
    if (fallen > HardFall / 2 && _limbs != nullptr)
        FallOver();
    else if (fallen > 0.5f)
        _state = State::Falling;
}

void YardPerson::FallOver() {
    if (_limbs == nullptr || _state == State::Lying) return;
    // Read before the controller is switched off, so that the limbs carry on with the body's
    // motion.
    const Vector3 speed = _body->Velocity();
    _state = State::Lying;
    _quiet = _time = 0;
    _body->SetEnabled(false);
    _animator->SetEnabled(false);
    _hips->SetParent(nullptr);
    _limbs->Simulate();
    for (RigidBody* limb : _limbs->Bodies()) limb->SetVelocity(speed);
}

void YardPerson::Lie(float seconds) {
    _time += seconds;
    _quiet = glm::length(_limbs->Root()->Velocity()) < 0.5f ? _quiet + seconds : 0;
    // Getting up takes a full second of rest without a break, as faster movement resets _quiet;
    // after 8 s it happens regardless.
    if (_quiet < 1 && _time < 8) return;

    // The person gets up at the place of its hips, facing so that the clip matches how it lies: on its back, with the
    // feet pointing forwards.
    const bool isOnBack = _hips->Forward().y > 0;
    const Vector3 head = _hips->Up();
    Vector3 place = _hips->Position();
    RayHit ground;
    // The ray starts 0.3 m above the hips and so reaches 2.7 m below them. If it hits nothing, the
    // hips' own position is used.
    if (Physics::Raycast(place + Vector3{0, 0.3f, 0}, {0, -1, 0}, 3, MaskOf(Layer::Default, Layer::Environment),
                         {&ground, 1}, Triggers::Ignore) > 0)
        place = ground.Point;
    _animator->BlendFromBones();
    _limbs->FollowPose();
    GetTransform().SetPosition(place);
    GetTransform().SetForward(isOnBack ? Vector3{-head.x, 0, -head.z} : Vector3{head.x, 0, head.z});
    // Only now, after the person has been moved, because as its children the hips would have moved
    // along.
    _hips->SetParent(&_animator->GetTransform());
    _animator->SetEnabled(true);
    _animator->SetInt(NameHash("StandUpId"), isOnBack ? 0 : 1);
    _animator->SetTrigger(NameHash("StandUp"));
    _state = State::StandingUp;
    // From here on _time holds the clock time at which getting up began, no longer the seconds
    // spent lying.
    _time = Clock::Time();
}

void YardPerson::StandUp() {
    if (Clock::Time() - _time < StandUpSeconds) return;
    _body->SetEnabled(true);
    _fallSpeed = OnGround;
    // Otherwise the height from before the tumble would still count: after a drop from 4 m to 0,
    // the first frame off the ground would knock the person over again.
    _fallsFrom = GetTransform().Position().y;
    _state = State::Standing;
    PlanWay();
}

}  // namespace game
