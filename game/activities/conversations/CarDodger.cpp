#include "game/activities/conversations/CarDodger.h"

#include <array>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/NavMeshUtility.h"
#include "game/common/OncomingCars.h"
#include "game/units/animator/UnitAnimatorUtility.h"

namespace game {
namespace {

constexpr float WalkPace = 1.4f, RunPace = 4.9f;  // m/s, as in the animations

bool IsTaken(Vector3 place) {
    constexpr float Room = 1;  // m
    std::array<Collider*, 1> found;
    return Physics::OverlapSphere(place + Vector3{0, Room, 0}, Room, MaskOf(Layer::Car), found, Triggers::Ignore) > 0;
}

}  // namespace

void CarDodger::Update(Transform& person, Animator& body) {
    constexpr float LookInterval = 0.1f;  // s
    if (!_home) _home = Home{person.Position(), body.GetTransform().Forward()};
    if (Clock::Time() >= _nextLook) {
        _nextLook = Clock::Time() + LookInterval;
        Look(person.Position());
    }
    const Vector3 way = _target - person.Position();
    const float step = _pace * Clock::Delta();
    if (_pace > 0 && Length(way) <= step) {
        person.SetPosition(_target);
        if (_target == _home->Position) body.GetTransform().SetForward(_home->Forward);
        _pace = 0;
    } else if (_pace > 0) {
        person.SetPosition(person.Position() + Normalized(way) * step);
        body.GetTransform().SetForward(Flat(way));
    }
    // A car that catches him all the same isn't stopped.
    person.Object().SetLayer(static_cast<int>(_pace == RunPace ? Layer::SkillUsing : Layer::Unit));
    body.SetBool(UnitAnimatorUtility::InPanicHash, _pace == RunPace);
    body.SetFloat(UnitAnimatorUtility::InputMagnitudeHash, _pace == RunPace ? UnitAnimatorUtility::runningSpeed
                                                           : _pace > 0      ? UnitAnimatorUtility::walkSpeed
                                                                            : 0);
}

void CarDodger::Look(Vector3 position) {
    constexpr float Aside = 3, Calm = 2;  // m, s
    if (const std::optional<Vector3> wayOut = OncomingCars::WayOut(position)) {
        _target = position + *wayOut * Aside;
        _pace = RunPace;
        _calmFrom = Clock::Time() + Calm;
        return;
    }
    if (Clock::Time() >= _calmFrom && position != _home->Position) WalkHome(position);
}

void CarDodger::WalkHome(Vector3 position) {
    _pace = 0;
    if (IsTaken(_home->Position)) return;
    std::vector<Vector3> corners;
    Navigation::FindPath(position, _home->Position, NavMeshUtility::WalkableQueryFilter(), corners);
    _target = corners.size() > 2 ? corners[1] : _home->Position;
    if (!IsTaken(position + Normalized(_target - position))) _pace = WalkPace;
}

}  // namespace game
