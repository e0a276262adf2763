/*
 * Drives cars by computer: each physics step turns a path or a target body into pedals, steering
 * and handbrake in _control, which the car reads through a pointer. Path followers first advance
 * their progress, then either let a running reverse finish or work out speed and steering from
 * points further ahead; the pursuer aims at a moving body. Sightings are renewed at intervals and
 * kept in between, so a step often acts on an earlier look. CheckStuck has to come after pedals
 * and steering, since it reads them and may overwrite them.
 */
#include "game/vehicles/simulation/AIControls.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>

#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/loop/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/simulation/CarController.h"
#include "game/vehicles/simulation/Settings.h"

namespace game {

DESCRIBE(AITrigger, BoostProbability)
DESCRIBE(BaseAIControl, AIConfigAsset)
DESCRIBE_DERIVED(PositioningAIControl, BaseAIControl, AIPath)
DESCRIBE_DERIVED(RaceAIControl, PositioningAIControl)
DESCRIBE_DERIVED(DriftAIControl, PositioningAIControl)
DESCRIBE_DERIVED(PursuitAIControl, BaseAIControl, TargetRB)

namespace {

float LongestHalf(const CarController& car) {
    const Vector3 size = car.Bounds().Size();
    return std::max({size.x, size.y, size.z}) / 2;
}

}  // namespace

// ---- common to all

void BaseAIControl::OnStart() {
    _car = Object().Get<CarController>();
    _car->SetCarControl(&_control);
    if (AIConfigAsset == nullptr) Log::Error("AIConfigAsset is Null");
}
void BaseAIControl::OnDestroyed() {
    // The car points at a member of this component, so the pointer must go with it, unless another
    // control has taken over since.
    if (_car && _car->CarControl() == &_control) _car->SetCarControl(nullptr);
}

float BaseAIControl::HeadingTo(Vector3 point) const {
    // In the car's own frame x is right and z is forward: a point 10 m ahead and 10 m to the right
    // gives 45, to the left -45.
    const Vector3 way = glm::inverse(_car->Rotation()) * (point - _car->Position());
    return glm::degrees(std::atan2(way.x, way.z));
}
float BaseAIControl::SpeedForBend(Vector3 ahead, float limit) const {
    const BaseAIConfig& config = Config();
    // Up to LookAngleSppedFactor, a sharper bend means less speed: with 30 degrees there, a
    // MinSpeed of 6 and a limit of 30, a heading of 15 gives a factor of 0.5 and so 18 m/s, and a
    // heading of 30 gives 6.
    const float factor = std::min(std::abs(1 - std::abs(HeadingTo(ahead)) / config.LookAngleSppedFactor), 1.0f);
    return Clamp(config.MinSpeed + factor * (limit - config.MinSpeed), config.MinSpeed, config.MaxSpeed);
}
float BaseAIControl::ThrottleFor(float speed) const {
    const float current = _car->CurrentSpeed();
    if (current == 0) return speed > 0 ? 1 : 0;
    // The relative error becomes pedal travel: at 20 m/s, a wish for 30 gives 0.5 and one for 10
    // gives -0.5. Standstill is handled above because it would divide by zero.
    return Clamp(speed / current - 1, -1.0f, 1.0f);
}
void BaseAIControl::SetVertical(float vertical) {
    _control.SetAcceleration(std::max(vertical, 0.0f));
    _control.SetBrakeReverse(std::max(-vertical, 0.0f));
}
void BaseAIControl::SteerTo(Vector3 point) {
    // With a MaxSteerAngle of 30 and a multiplier of 2, a heading of 7.5 degrees gives 0.5, and 15
    // or more gives full lock.
    const float share = HeadingTo(point) / _car->Steer.MaxSteerAngle * Config().SetSteerAngleMultiplayer;
    _control.SetHorizontal(Clamp(share, -1.0f, 1.0f));
}

bool BaseAIControl::GoesBack() {
    if (!_isReversing) return false;
    // CheckStuck counts its time stuck in the same timer, which is why both zero it whenever
    // reversing starts or ends.
    _reverseTimer += Clock::Delta();
    if (_reverseTimer >= Config().ReverseTime) {
        _isReversing = false;
        _reverseTimer = 0;
        _lastReverseTime = Clock::Time();
    }
    // True even in the step where the time runs out, so forward driving resumes one step later.
    // Until then the pedals and steering from CheckStuck stay in force.
    return true;
}
void BaseAIControl::CheckStuck(float reverseThrottle) {
    if (_car->CurrentSpeed() >= 1 || _control.Acceleration() + _control.BrakeReverse() <= 0.1f) {
        _reverseTimer = 0;
        return;
    }
    _reverseTimer += Clock::Delta();
    if (_reverseTimer < Config().ReverseWaitTime) return;
    _reverseTimer = 0;
    // With the defaults, 2 s of being stuck start 2 s of reversing; if the next 2 s stuck are over
    // within 6 s of its end, the car is reset instead. _lastReverseTime begins at the lowest
    // float, so the first time leads to reversing.
    if (Clock::Time() - _lastReverseTime > Config().BetweenReverseTimeForReset) {
        SetVertical(-reverseThrottle);
        _control.SetHorizontal(-_control.Horizontal());
        _isReversing = true;
    } else {
        SetVertical(0);
        _control.SetHorizontal(0);
        _car->ResetVehicle();
    }
}

std::optional<BaseAIControl::Sight> BaseAIControl::Look(Vector3 from, Vector3 direction, float distance) const {
    const std::uint32_t mask = 1u << B::GameSettings().LayerForAiDetection;
    RayHit hit;
    if (Physics::Raycast(from, direction, distance, mask, {&hit, 1}) == 0) return std::nullopt;
    return Sight{hit.Body, hit.Distance};
}

void BaseAIControl::OnTriggerEntered(Collider& /*own*/, Collider& other) {
    auto* trigger = other.Object().Get<AITrigger>();
    if (trigger != nullptr && trigger != _activeTrigger.Get()) SetActiveTrigger(trigger);
}
void BaseAIControl::OnTriggerLeft(Collider& /*own*/, Collider& other) {
    // Areas may overlap: after entering A and then B, leaving A keeps B active.
    if (_activeTrigger && &other.Object() == &_activeTrigger->Object()) SetActiveTrigger(nullptr);
}
void BaseAIControl::SetActiveTrigger(AITrigger* trigger) {
    _activeTrigger = trigger;
    // Drawn once per area entered, not per step; the result holds until the active area changes.
    _control.SetBoost(trigger != nullptr && Random::Value() < trigger->BoostProbability);
}

// ---- following a path

void PositioningAIControl::OnStart() {
    if (!AIPath) AIPath = game::AIPath::FirstPath();
    if (AIPath && AIConfigAsset == nullptr) AIConfigAsset = AIPath->AIConfigAsset;
    if (!AIPath || AIConfigAsset == nullptr) {
        Log::Error(!AIPath ? "AIPath not found" : "AIConfig not found");
        // Returning before the base OnStart leaves _car unset, so IsReady stays false.
        SetEnabled(false);
        return;
    }
    BaseAIControl::OnStart();
    constexpr float Step = 0.5f;  // m
    float nearest = std::numeric_limits<float>::max();
    // Finds the nearest of samples 0.5 m apart, so a car may start anywhere along the path.
    for (float dist = 0; dist < AIPath->Length(); dist += Step) {
        const float gap = SquaredLength(AIPath->GetRoutePoint(dist).Position - Car()->Position());
        if (gap >= nearest) continue;
        nearest = gap;
        _progressDistance = dist;
    }
    _progressPoint = AIPath->GetRoutePoint(_progressDistance);
}

void PositioningAIControl::UpdateProgress() {
    const float step = std::max(Car()->CurrentSpeed() * Clock::Delta(), 0.5f);
    // The point has been passed once the way to it runs against the path's direction. Progress
    // only grows; at the end of an open path the direction is zero, which ends the loop. The
    // minimum step keeps it moving at standstill.
    while (Dot(_progressPoint.Position - Car()->Position(), _progressPoint.Direction) < 0) {
        _progressDistance += step;
        _progressPoint = AIPath->GetRoutePoint(_progressDistance);
    }
}
RoutePoint PositioningAIControl::TargetPoint() const {
    return AIPath->GetRoutePoint(_progressDistance + Config().OffsetToTargetPoint +
                                 Config().SpeedFactorToTargetPoint * Car()->CurrentSpeed());
}
RoutePoint PositioningAIControl::TurnPredictionPoint() const {
    // Lies beyond the target point with the defaults, so the car slows before it steers into the
    // bend: at 20 m/s, 11 + 0.6 * 20 = 23 m against 5 + 0.5 * 20 = 15 m.
    return AIPath->GetRoutePoint(_progressDistance + Config().OffsetTurnPrediction +
                                 Config().SpeedFactorToTurnPrediction * Car()->CurrentSpeed());
}

void PositioningAIControl::OnFixedUpdate() {
    if (!IsReady()) return;
    _control.SetHandBrake(Finished());
    if (Finished()) {
        SetVertical(0);
        _control.SetHorizontal(0);
        return;
    }
    UpdateProgress();
    if (!GoesBack()) MoveForward();
}

// ---- races

void RaceAIControl::OnStart() {
    PositioningAIControl::OnStart();
    // An asset of another kind, or none, leaves the default values in _config.
    if (const auto* asset = dynamic_cast<const RaceAIConfigAsset*>(AIConfigAsset)) _config = asset->RaceAIConfig;
}

void RaceAIControl::MoveForward() {
    const RoutePoint target = TargetPoint();
    float speed = SpeedForBend(TurnPredictionPoint().Position, SpeedLimit());
    if (_ahead.Body) {
        float theirs = Length(_ahead.Body->Velocity());
        // With a wish of 30 m/s, a car ahead at 10 and an Aggressiveness of 0.5, this gives 20.
        // The next line eases that with distance: at 9.5 m it is (9.5 - 2) / 15 = 0.5 of the way
        // back up, so 25; at 2 m or less it stays 20.
        theirs += (speed - theirs) * Clamp01(_config.Aggressiveness);
        theirs += (speed - theirs) * Clamp01((_ahead.Distance - 2) / _config.ObstacleHitDistance);
        speed = std::min(speed, theirs);
    }
    SetVertical(ThrottleFor(std::min(SpeedLimit(), speed)));

    // The closer the car ahead, the quicker the sidestep: at 3 m of 15 the rate is 0.8, which
    // times 3 m/s makes 2.4 m/s. With nobody ahead it drifts at 0.6 m/s.
    const float rate = _ahead.Body ? 1 - _ahead.Distance / _config.ObstacleHitDistance : 0.2f;
    _currentHorizontalOffset = Clamp(MoveTowards(_currentHorizontalOffset, WantedOffset(target),
                                                 rate * Clock::Delta() * _config.ChangeHorizontalOffsetSpeed),
                                     -target.OvertakeZoneLeft, target.OvertakeZoneRight);
    const Vector3 up = Car()->Rotation() * Vector3{0, 1, 0};
    // The cross product points left, so the minus sign makes a positive offset go right.
    SteerTo(target.Position + Cross(target.Direction, up) * -_currentHorizontalOffset);
    CheckStuck(_control.Acceleration() + _control.BrakeReverse());
    if (IsReversing()) return;
    LookAhead();
    LookBeside();
}

float RaceAIControl::WantedOffset(const RoutePoint& target) const {
    const auto& [left, right, middle] = _mainHits;
    const float toLeft = -target.OvertakeZoneLeft, toRight = target.OvertakeZoneRight;
    if (left && right) {
        const bool goesRight =
            Config().OffsetToTargetPoint == 0 ? Random::Value() < 0.5f : left->Distance < right->Distance;
        return goesRight ? toRight : toLeft;
    }
    if (left) return toRight;
    if (right) return toLeft;
    if (middle) return _currentHorizontalOffset > 0 ? toRight : toLeft;
    // Before returning to the line it checks the side it would move towards: from the right, that
    // is the left one. If a car is there, it holds its offset.
    const bool isWayBackFree = _currentHorizontalOffset > 0 ? !_additionalHits[0] : !_additionalHits[1];
    return isWayBackFree ? 0 : _currentHorizontalOffset;
}

void RaceAIControl::LookAhead() {
    if (Clock::Time() - _lastMainHitsTime < _config.MainHitDellayTime) return;
    _lastMainHitsTime = Clock::Time();
    const Vector3 half = Car()->Bounds().Size() * 0.5f;
    const float side = half.x + _config.OffsetForMainHitPoints, reach = _config.ObstacleHitDistance;
    const Vector3 points[] = {{-side, _config.HitPointHeight, half.z},
                              {side, _config.HitPointHeight, half.z},
                              {Car()->Bounds().Centre().x, _config.HitPointHeight, half.z + 1}};
    _ahead = {};
    for (std::size_t i = 0; i < _mainHits.size(); ++i) {
        // The outer rays lean inwards: starting 1.7 m to the side, with a factor of 0.8 and a
        // reach of 15 m, one ends about 0.35 m from the middle.
        const Vector3 way = Normalized(Vector3{-points[i].x * _config.OffsetForMainHitDirections, 0, reach});
        _mainHits[i] = Look(GetTransform().ToWorld(points[i]), Car()->Rotation() * way, i == 2 ? reach / 2 : reach);
        if (_mainHits[i] && _mainHits[i]->Distance < _ahead.Distance) _ahead = *_mainHits[i];
    }
}
void RaceAIControl::LookBeside() {
    if (Clock::Time() - _lastAdditionalHitsTime < _config.AdditionalHitDellayTime) return;
    _lastAdditionalHitsTime = Clock::Time();
    const Vector3 half = Car()->Bounds().Size() * 0.5f;
    const float side = half.x + _config.OffsetForAdditionalHitPoints;
    for (std::size_t i = 0; i < _additionalHits.size(); ++i) {
        const Vector3 point{i == 0 ? -side : side, _config.HitPointHeight, -half.z};
        // The ray starts beside the tail and has to pass the whole car first: with a length of 4 m
        // and a distance of 15 m it is 19 m long.
        _additionalHits[i] =
            Look(GetTransform().ToWorld(point), GetTransform().Forward(), _config.ObstacleHitDistance + 2 * half.z);
    }
}

// ---- drifts

void DriftAIControl::OnStart() {
    PositioningAIControl::OnStart();
    if (const auto* asset = dynamic_cast<const DriftAIConfigAsset*>(AIConfigAsset)) _config = asset->DriftAIConfig;
}

void DriftAIControl::MoveForward() {
    const Vector3 aim = (TargetPoint().Position + TurnPredictionPoint().Position) * 0.5f;
    float speed = SpeedForBend(aim, Config().MaxSpeed);
    if (_ahead.Body) {
        float theirs = Length(_ahead.Body->Velocity());
        theirs += (speed - theirs) * Clamp01(_ahead.Distance / _config.ObstacleHitDistance);
        speed = std::min(speed, theirs);
    }
    const float throttle = ThrottleFor(std::min(speed, SpeedLimit()));
    const bool drifts = std::abs(HeadingTo(aim)) > Config().LookAngleSppedFactor && Car()->VelocityAngle() < 15;
    _control.SetHandBrake(drifts && throttle < -0.1f);
    // In a drift the handbrake does the slowing and the brake pedal stays off: a throttle of -0.4
    // pulls the handbrake and becomes 0 here, while outside a drift it brakes by 0.4.
    SetVertical(drifts ? Clamp01(throttle) : throttle);
    SteerTo(aim);
    CheckStuck(1);
    if (!IsReversing()) LookAhead();
}
void DriftAIControl::LookAhead() {
    if (Clock::Time() - _lastMainHitTime < _config.HitDellayTime) return;
    _lastMainHitTime = Clock::Time();
    // Looks midway between where the nose points and where the car moves, as these differ in a
    // slide: 30 degrees apart gives 15 from each.
    const Vector3 way = Normalized(GetTransform().Forward() + Normalized(Car()->Velocity()));
    const Vector3 from = GetTransform().ToWorld({0, _config.HitPointHeight, 0}) + way * (LongestHalf(*Car()) + 0.5f);
    _ahead = Look(from, way, _config.ObstacleHitDistance).value_or(Sight{});
}

// ---- pursuits

void PursuitAIControl::OnStart() {
    BaseAIControl::OnStart();
    if (const auto* asset = dynamic_cast<const PursuitAIConfigAsset*>(AIConfigAsset)) _config = asset->PursuitAIConfig;
}
void PursuitAIControl::OnFixedUpdate() {
    if (!IsReady() || GoesBack()) return;
    _control.SetHandBrake(!_inPursuit || !TargetRB);
    if (_inPursuit && TargetRB) {
        MoveForward();
    } else {
        SetVertical(0);
        _control.SetHorizontal(0);
    }
    // Nothing sets it back to false, so if the target goes missing and TargetRB is filled again,
    // the chase resumes without a new sighting.
    if (!_inPursuit && TargetRB) _inPursuit = SeesTarget();
}
void PursuitAIControl::MoveForward() {
    const BaseAIConfig& config = Config();
    const Vector3 place = TargetRB->Position(), velocity = TargetRB->Velocity();
    const Vector3 target = place + velocity * (config.OffsetToTargetPoint + config.SpeedFactorToTargetPoint);
    const Vector3 ahead = place + velocity * (config.OffsetTurnPrediction + config.SpeedFactorToTurnPrediction);
    const bool isBehind = std::abs(HeadingTo(target)) > 90;
    SetVertical(ThrottleFor(isBehind ? config.MinSpeed : SpeedForBend(ahead, config.MaxSpeed)));
    SteerTo(target);
    CheckStuck(_control.Acceleration() + _control.BrakeReverse());
}
bool PursuitAIControl::SeesTarget() {
    const Vector3 way = TargetRB->Position() - Car()->Position();
    if (Length(way) < _config.VisibilityAreaIgnoreObstacle) return true;
    if (Clock::Time() - _lastHitTime < _config.HitDellayTime) return false;
    // Noted before the check, so a failed look also costs the full delay.
    _lastHitTime = Clock::Time();
    const Vector3 from =
        Car()->Position() + Normalized(way) * (LongestHalf(*Car()) + 0.1f) + Vector3{0, _config.HitPointHeight, 0};
    RayHit hit;
    // The target has to be in the front half, and the body hit has to be the target itself;
    // anything else in the way gives false.
    return Dot(way, GetTransform().Forward()) > 0 &&
           Physics::Raycast(from, way, _config.VisibilityArea, _config.ObstacleHitMask, {&hit, 1}) > 0 &&
           hit.Body == TargetRB.Get();
}

}  // namespace game
