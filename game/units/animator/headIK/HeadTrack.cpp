/*
 * Turns the head and spine of a skin towards a target, a set point or the camera's view. A full
 * update picks a direction, eases weights and angles towards it, makes a look point out of the
 * angles and spreads the turn over the bones; other updates put back the rotations kept from the
 * last full one. Colliders reported to OnDetect and OnLost fill the list of targets, of which
 * SortTargets makes the nearest current. Nothing moves until OnStart has found a head and Setup
 * has given a condition that holds.
 */
#include "game/units/animator/headIK/HeadTrack.h"

#include <algorithm>
#include <limits>

#include "engine/animation/Animator.h"
#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/units/animator/AnimatorParameter.h"
#include "game/units/animator/AnimatorStateInfoHelper.h"
#include "game/units/animator/AnimatorStateInfoSet.h"
#include "game/units/animator/AnimatorTag.h"
#include "game/units/animator/IAnimatorStateInfoController.h"
#include "game/units/animator/UnitAnimatorUtility.h"

namespace game {

namespace {

constexpr float DistanceToLook = 100;  // m
constexpr int MostSpineBones = 4;

// Wraps both angles to -180..180.
Vector2 Wrapped(Vector2 degrees) { return {DeltaAngle(0, degrees.x), DeltaAngle(0, degrees.y)}; }
Vector2 Wrapped(Vector3 degrees) { return Wrapped(Vector2{degrees.x, degrees.y}); }
bool IsWithin(float value, Vector2 limits) { return value >= limits.x && value <= limits.y; }

}  // namespace

void HeadTrack::OnStart() {
    if (Camera* camera = Camera::Main()) _cameraMain = &camera->GetTransform();
    _animatorStateInfo = Object().Get<IAnimatorStateInfoController>();
    SetCurrentLookPosition(CalculateLookPoint());
    _lastLocalLookPosition = _currentLocalLookPosition;
    if (_animator == nullptr) _animator = Object().GetInChildren<Animator>();
    _head = _animator == nullptr ? nullptr : _animator->Bone(HumanBone::Head);
    if (_head == nullptr) {
        Log::Warning("A head track finds no head on " + Object().Name());
        return;
    }
    // Measured once, so that HeadPoint stays steady while the animation moves the head.
    _headHeight = Distance(GetTransform().Position(), _head->Position());
    // A child of the head that starts out facing as the body does. Whatever the axes of the head
    // bone, its rotation later tells where the animation has the head facing.
    _forwardReference = &SceneObject::Create("FWRF", _head.Get())->GetTransform();
    _forwardReference->SetRotation(GetTransform().Rotation());

    const Transform* hips = _animator->Bone(HumanBone::Hips);
    Transform* bone = _head->Parent();
    // Climbs from the head's parent towards the hips, which are left out. Of a longer spine, the
    // four bones nearest the head are taken.
    for (int i = 0; i < MostSpineBones && hips != nullptr && bone != nullptr && bone != hips; ++i) {
        _spine.push_back(bone);
        bone = bone->Parent();
    }
    // Parents have to turn before their children, since turning a parent carries the children
    // along.
    std::reverse(_spine.begin(), _spine.end());
    _spineCache.assign(_spine.size(), Quaternion(1, 0, 0, 0));
    if (_spine.empty()) Log::Warning("HeadTrack Spines missing");
}

void HeadTrack::Setup(Delegate<bool()> activateCondition) {
    _isActiveHeadTrack = std::move(activateCondition);
    _isInitialized = true;
}

Vector3 HeadTrack::HeadPoint() const { return GetTransform().Position() + GetTransform().Up() * _headHeight; }
float HeadTrack::Smooth() const { return _ignoreSmooth ? 1 : smooth * Clock::Delta(); }

bool HeadTrack::IsHeadTrackBlocked() const {
    return _head == nullptr || _animator == nullptr || !_animator->IsEnabled() || !_isInitialized ||
           !_isActiveHeadTrack();
}

void HeadTrack::UpdateHeadTrack(bool isFullUpdate) {
    if (IsHeadTrackBlocked()) return;
    // Repeats the last result without moving the easing on. The order is from the hips to the
    // head, because the rotations are in world space and a parent set later would shift its
    // children.
    if (!isFullUpdate) {
        for (std::size_t i = 0; i < _spine.size(); ++i) _spine[i]->SetRotation(_spineCache[i]);
        _head->SetRotation(_cachedHeadRotation);
        return;
    }
    // While frozen, no new direction is chosen, and the weights and the time of a temporary look
    // stand still, but the bones still turn to the kept point.
    if (!_freezeLookPoint) {
        // With nothing to look at, weights and angles ease back to 0, which leaves the bones to
        // the animation.
        if (!TrySetLookDirection()) SmoothValues(0, 0, 0, 0);
        if (_detectedTargets.size() > 1) SortTargets();
        SetCurrentLookPosition(CalculateLookPoint());
    }
    SetLookAtPosition(CurrentLookPosition(), _currentHeadWeight, _currentBodyWeight);
    UpdateAngles();
}

// ---- where to

bool HeadTrack::CanLookConditions() {
    if (_cameraMain == nullptr) {
        if (Camera* camera = Camera::Main()) _cameraMain = &camera->GetTransform();
    }
    bool hasTarget = _currentLookTarget != nullptr || _simpleTarget != nullptr;
    // With followCamera a camera is required even if there is a target; a temporary look needs
    // neither.
    return (followCamera ? _cameraMain != nullptr : hasTarget) || _temporaryLookTime > 0;
}

bool HeadTrack::IgnoreHeadTrack() const {
    // A state that isn't valid counts as one to ignore, and is tested first because the tags are
    // read through it.
    return !AnimatorStateInfoHelper::IsValid(_animatorStateInfo) ||
           _animatorStateInfo->AnimatorStateInfoSet()->HasAnyTag(animatorIgnoreTags);
}

bool HeadTrack::TrySetLookDirection() {
    if (!CanLookConditions() || IgnoreHeadTrack()) return false;
    Vector3 from = HeadPoint();
    // A temporary look outranks everything else. Its time runs only in full updates that get this
    // far, not while blocked, frozen or ignored.
    if (_temporaryLookTime > 0) {
        _desiredLookDirection = _temporaryLookPoint - from;
        _temporaryLookTime -= Clock::Delta();
        TryStopLookAtCurrentTarget();
    } else {
        _desiredLookDirection = followCamera ? _cameraMain->Position() + _cameraMain->Forward() * DistanceToLook - from
                                             : GetTransform().Forward() * DistanceToLook;
        // The order here is the ranking: a simple target, then a detected one that can be seen,
        // then the direction set above.
        if (!(followCamera && _alwaysFollowCamera)) {
            if (_simpleTarget != nullptr) {
                _desiredLookDirection = _simpleTarget->Position() - from;
                TryStopLookAtCurrentTarget();
            } else if (CanLookAtTarget(_currentLookTarget.Get())) {
                _desiredLookDirection = _currentLookTarget->lookPoint() - from;
                TryStartLookAtTarget(_currentLookTarget.Get());
            } else {
                TryStopLookAtCurrentTarget();
            }
        }
    }
    // Read after the branches above, which update _lastLookTarget. A target that waives the angle
    // limit doesn't end the look by being beyond it, though the eased angles are still clamped.
    bool goesOn = _lastLookTarget != nullptr && _lastLookTarget->ignoreHeadTrackAngle;
    if (cancelTrackOutOfAngle && !goesOn && !IsTargetOnValidRange(_desiredLookDirection)) return false;
    SmoothValuesByCurrentState(GetTargetAngle(_desiredLookDirection));
    return true;
}

void HeadTrack::SmoothValuesByCurrentState(Vector2 angle) {
    if (!_animator->GetBool(UnitAnimatorUtility::IsStrafeParameterHash)) {
        SmoothValues(freeHeadWeight, freeBodyWeight, angle.x, angle.y);
    } else if (_animatorStateInfo->AnimatorStateInfoSet()->HasTag(AnimatorTags::UpperbodyPose)) {
        SmoothValues(aimingHeadWeight, aimingBodyWeight, angle.x, angle.y);
    } else {
        SmoothValues(strafeHeadWeight, strafeBodyWeight, angle.x, angle.y);
    }
}

void HeadTrack::SmoothValues(float headWeight, float bodyWeight, float x, float y) {
    float share = Smooth();
    _currentHeadWeight = Lerp(_currentHeadWeight, headWeight, share);
    _currentBodyWeight = Lerp(_currentBodyWeight, bodyWeight, share);
    // With 0.02 s a frame and smooth 10 the share is 0.2: a wanted 60 degrees gives 12, then 21.6,
    // then 29.28.
    _yRotation = Clamp(Lerp(_yRotation, y, share), horizontalAngleLimit.x, horizontalAngleLimit.y);
    _xRotation = Clamp(Lerp(_xRotation, x, share), verticalAngleLimit.x, verticalAngleLimit.y);
}

Vector2 HeadTrack::GetTargetAngle(Vector3 direction) const {
    // A zero vector has no rotation, so it counts as straight ahead.
    if (direction == Vector3{0}) return Vector2{0};
    // Wrapping gives the short way round: a yaw of 350 against a body at 10 is 340, which becomes
    // -20.
    return Wrapped(ToEuler(LookRotation(direction)) - ToEuler(GetTransform().Rotation()));
}

bool HeadTrack::IsTargetOnValidRange(Vector3 direction) const {
    Vector2 angle = GetTargetAngle(direction);
    return IsWithin(angle.x, verticalAngleLimit) && IsWithin(angle.y, horizontalAngleLimit);
}

Vector3 HeadTrack::CalculateLookPoint() {
    const Transform& body = GetTransform();
    Vector3 direction = AngleAxis(_yRotation, body.Up()) * AngleAxis(_xRotation, body.Right()) * body.Forward();
    if ((desiredLookAngle.IsOn || relativeLookAngle.IsOn) && _cameraMain != nullptr) {
        _desiredLookAngle = GetTargetAngle(_cameraMain->Forward());
        _relativeLookAngle = _desiredLookAngle - GetTargetAngle(direction);
    }
    return HeadPoint() + direction * DistanceToLook;
}

Vector3 HeadTrack::CurrentLookPosition() const {
    // Both points are local to the body, so that a frozen one moves and turns with it.
    return GetTransform().ToWorld(_freezeLookPoint ? _lastLocalLookPosition : _currentLocalLookPosition);
}

void HeadTrack::SetCurrentLookPosition(Vector3 point) {
    _currentLocalLookPosition = GetTransform().ToLocal(point);
    if (!_freezeLookPoint) _lastLocalLookPosition = _currentLocalLookPosition;
}

// ---- the bones

void HeadTrack::SetLookAtPosition(Vector3 point, float headWeight, float spineWeight) {
    const Transform& body = GetTransform();
    Vector3 own = ToEuler(body.Rotation());
    Vector2 wanted = Wrapped(ToEuler(LookRotation(point - HeadPoint())) - own);
    // Takes off what the animation already turns the head, so that it isn't added twice.
    if (considerHeadAnimationForward) wanted -= Wrapped(ToEuler(_forwardReference->Rotation()) - own);
    wanted += Wrapped(_offsetSpine + defaultOffsetSpine);
    float share = Smooth();
    // A second easing on top of the one in SmoothValues. The spine's offset is already included
    // and so held within the same limits.
    _currentLookAngle.x = Clamp(Lerp(_currentLookAngle.x, wanted.x, share), verticalAngleLimit.x, verticalAngleLimit.y);
    _currentLookAngle.y =
        Clamp(Lerp(_currentLookAngle.y, wanted.y, share), horizontalAngleLimit.x, horizontalAngleLimit.y);

    Vector3 up = body.Up(), across = body.DirectionToWorld(upDownAxis);
    // Expresses the body's axes in the bone's own space before turning it, so that bones with
    // different axes turn the same way.
    auto turn = [&](Transform& bone, Vector2 angle) {
        Quaternion turned = bone.Rotation() * AngleAxis(angle.y, bone.DirectionToLocal(up)) *
                            AngleAxis(angle.x, bone.DirectionToLocal(across));
        bone.SetRotation(turned);
        return turned;
    };
    // The spine takes its share in equal parts and the head works on the rest. With 50 degrees,
    // both weights 0.6, four bones and no offsets, the spine takes 30, or 7.5 a bone. The head is
    // carried along by that and adds (50 - 30) * 0.6 = 12.
    Vector2 ofSpine = _currentLookAngle * spineWeight;
    for (std::size_t i = 0; i < _spine.size(); ++i) {
        _spineCache[i] = turn(*_spine[i], ofSpine / static_cast<float>(_spine.size()));
    }
    Vector2 ofHead = Wrapped(Wrapped(_offsetHead + defaultOffsetHead) + _currentLookAngle - ofSpine);
    _cachedHeadRotation = turn(*_head, ofHead * headWeight);
}

void HeadTrack::UpdateAngles() {
    Publish(currentLookAngle, _currentLookAngle);
    Publish(desiredLookAngle, _desiredLookAngle);
    Publish(relativeLookAngle, _relativeLookAngle);
}

void HeadTrack::Publish(const Published& names, Vector2 angle) {
    if (!names.IsOn) return;
    _animator->SetFloat(NameHash(names.Horizontal), angle.y);
    _animator->SetFloat(NameHash(names.Vertical), angle.x);
}

void HeadTrack::LerpOffset(Vector2 spineOffset, Vector2 headOffset) { LerpOffset(spineOffset, headOffset, Smooth()); }

void HeadTrack::LerpOffset(Vector2 spineOffset, Vector2 headOffset, float lerp) {
    _offsetSpine = Lerp(_offsetSpine, spineOffset, lerp);
    _offsetHead = Lerp(_offsetHead, headOffset, lerp);
}

void HeadTrack::SetTemporaryLookPoint(Vector3 point, float time) {
    _temporaryLookPoint = point;
    _temporaryLookTime = time;
}

// ---- targets

void HeadTrack::OnDetect(Collider& other) {
    if (std::find(tagsToDetect.begin(), tagsToDetect.end(), other.Object().Tag()) == tagsToDetect.end()) return;
    auto* target = other.Object().Get<HeadLookTarget>();
    // A target within this track's own hierarchy is skipped, or people would look at themselves.
    if (target == nullptr || other.Object().GetInParents<HeadTrack>() == this) return;
    if (std::find(_detectedTargets.begin(), _detectedTargets.end(), target) == _detectedTargets.end()) {
        DetectTarget(target);
    }
}

void HeadTrack::OnLost(Collider& other) {
    if (std::find(tagsToDetect.begin(), tagsToDetect.end(), other.Object().Tag()) == tagsToDetect.end()) return;
    if (auto* target = other.Object().GetInParents<HeadLookTarget>()) LostTarget(target);
}

void HeadTrack::SetLookTarget(HeadLookTarget* target, bool priority) {
    if (std::find(_detectedTargets.begin(), _detectedTargets.end(), target) == _detectedTargets.end()) {
        _detectedTargets.push_back(target);
    }
    // Without priority the target only joins the list. With it, it is current until a sort that is
    // due picks the nearest.
    if (priority) _currentLookTarget = target;
}

// The first target becomes current at once; a later one joins at the end and waits for the next
// sort that is due, even if it is nearer.
void HeadTrack::DetectTarget(HeadLookTarget* target) {
    _currentLookTarget = target;
    _detectedTargets.push_back(target);
    SortTargets();
    _currentLookTarget = _detectedTargets.empty() ? nullptr : _detectedTargets[0];
}

void HeadTrack::LostTarget(HeadLookTarget* target) {
    if (std::erase(_detectedTargets, target) > 0 && _lastLookTarget == target) target->onExitLook()(this);
    SortTargets();
    _currentLookTarget = _detectedTargets.empty() ? nullptr : _detectedTargets[0];
}

void HeadTrack::SortTargets() {
    _interaction += Clock::Delta();
    if (_interaction < updateTargetInteraction) return;
    // Keeps the surplus: 1.02 s against an interval of 1 leaves 0.02, so the checks don't drift.
    _interaction -= updateTargetInteraction;
    if (_detectedTargets.size() > 1) {
        std::erase(_detectedTargets, nullptr);
        Vector3 from = GetTransform().Position();
        // Stable, so targets equally far away keep their order and the look doesn't jump between
        // them.
        std::stable_sort(_detectedTargets.begin(), _detectedTargets.end(), [&](auto& a, auto& b) {
            return Distance(from, a->GetTransform().Position()) < Distance(from, b->GetTransform().Position());
        });
    }
    if (!_detectedTargets.empty()) _currentLookTarget = _detectedTargets[0];
}

bool HeadTrack::CanLookAtTarget(const HeadLookTarget* target) const {
    return target != nullptr && LookTargetHelper::IsVisible(*target, HeadPoint(), obstacleLayer) &&
           (target->ignoreHeadTrackAngle || IsTargetOnValidRange(target->lookPoint() - HeadPoint()));
}

void HeadTrack::TryStartLookAtTarget(HeadLookTarget* target) {
    if (_lastLookTarget == target) return;
    _lastLookTarget = target;
    target->onEnterLook()(this);
}

void HeadTrack::TryStopLookAtCurrentTarget() {
    if (_currentLookTarget == nullptr || _currentLookTarget != _lastLookTarget) return;
    // Cleared before the event, so that stopping again, even from a handler, doesn't raise it
    // twice.
    _lastLookTarget = nullptr;
    _currentLookTarget->onExitLook()(this);
}

DESCRIBE(HeadTrack::Published, IsOn, Horizontal, Vertical)
DESCRIBE(HeadTrack, upDownAxis, strafeHeadWeight, strafeBodyWeight, aimingHeadWeight, aimingBodyWeight, freeHeadWeight,
         freeBodyWeight, smooth, defaultOffsetSpine, defaultOffsetHead, followCamera, _alwaysFollowCamera,
         cancelTrackOutOfAngle, considerHeadAnimationForward, horizontalAngleLimit, verticalAngleLimit,
         animatorIgnoreTags, updateTargetInteraction, obstacleLayer, tagsToDetect, desiredLookAngle, currentLookAngle,
         relativeLookAngle)

}  // namespace game
