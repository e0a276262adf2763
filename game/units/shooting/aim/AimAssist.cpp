/*
 * Turns the camera towards targets in one of two ways. The soft way adds up small pulls as if they
 * were swipes: GetInput computes them per second, and ConsumeInput hands them over once, scaled to
 * the frame. The hard way leaves that input at zero and runs a routine that steers the transform
 * the camera follows. Before each new turn, the tilt left by the previous one is moved into the
 * player's own input.
 */
#include "game/units/shooting/aim/AimAssist.h"

#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include <algorithm>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "game/camera/IPlayerTransformFollower.h"
#include "game/common/input/IInputService.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/common/settings/DevelopmentSettings.h"
#include "game/common/settings/DevelopmentSettingsPresets.h"
#include "game/units/shooting/aim/WeaponTargetsScanner.h"

namespace game {
namespace {

constexpr float FullSpeed = 150;  // degrees per second, for a force of 1 and a target at a right angle

// The normal must have length 1, or the wrong amount is removed.
Vector3 OnPlane(Vector3 v, Vector3 normal) { return v - normal * glm::dot(v, normal); }
// Looking down is positive. The clamp keeps a rounding error just above 1 from making asin return
// NaN.
float PitchOf(Vector3 forward) { return glm::degrees(std::asin(std::clamp(-forward.y, -1.0f, 1.0f))); }
/// The swipe that turns the camera by this much.
float SwipeFor(float turn, float sensitivity) { return sensitivity == 0 ? 0 : turn / sensitivity; }

}  // namespace

Vector2 AimAssistController::TermsOf(const IAimTarget& target) const {
    const Transform& eye = _camera->GetTransform();
    const Vector3 way = Normalized(target.AimPoint() - eye.Position());
    const CameraSensitivity camera = DevelopmentSettings::GetCameraSensitivity();
    // Each term is the sine of an angle, not the angle: 0 straight ahead, 0.5 for a target 30
    // degrees to the right at eye height. With a sensitivity of 2 that becomes 0.25, so the same
    // force turns the view equally fast at any setting other than 0.
    return {SwipeFor(glm::dot(eye.Right(), OnPlane(way, eye.Up())), camera.Horizontal),
            SwipeFor(-glm::dot(eye.Up(), OnPlane(way, eye.Right())), camera.Vertical)};
}
Vector2 AimAssistController::AimToTarget(const IAimTarget& target) const {
    const WeaponSettings& settings = DevelopmentSettings::Weapon();
    return settings.aimToTarget ? TermsOf(target) * (settings.aimToTargetForce * FullSpeed) : Vector2{0};
}
Vector2 AimAssistController::LockOnTarget(const IAimTarget& target) const {
    const WeaponSettings& settings = DevelopmentSettings::Weapon();
    return settings.lockOnTarget ? TermsOf(target) * (settings.lockOnTargetForce * FullSpeed) : Vector2{0};
}
Vector2 AimAssistController::SlowMovementAwayFromTarget(const IAimTarget& target) const {
    const WeaponSettings& settings = DevelopmentSettings::Weapon();
    if (!settings.leaveTargetBlocker || Clock::Delta() <= 0) return Vector2{0};
    const Vector2 swipe = _inputService->Swipe().Value(), terms = TermsOf(target);
    // Opposite signs mean that the swipe leads away from the target on that axis; only then is it
    // countered.
    const Vector2 away{terms.x * swipe.x < 0 ? -swipe.x : 0, terms.y * swipe.y < 0 ? -swipe.y : 0};
    // ConsumeInput multiplies by the frame time again. A swipe of 8 away, with a force of 0.5 and
    // a frame of 0.02 s, gives -200 here and -4 there, which cancels half the swipe.
    return away * (settings.leaveTargetBlockerForce / Clock::Delta());  // the swipe only covers this frame
}

void AimAssistController::GetInput(IAimTarget* closestTarget) {
    IAimTarget* aimedAt = _weaponTargetsScanner->TargetInCrosshair();
    _input = Vector2{0};
    // The pull to the closest target normally rests once something is in the crosshair, where the
    // lock takes over; with hard aiming both add up.
    if (closestTarget != nullptr && (aimedAt == nullptr || DevelopmentSettings::HipShooting().isHardAimingToTarget)) {
        _input += AimToTarget(*closestTarget);
    }
    const auto seen = _weaponTargetsScanner->CachedTargets();
    if (aimedAt != nullptr && std::find(seen.begin(), seen.end(), aimedAt) != seen.end()) {
        _input += LockOnTarget(*aimedAt) + SlowMovementAwayFromTarget(*aimedAt);
    }
}
// Clearing it ensures that a second call before the next GetInput adds nothing.
Vector2 AimAssistController::ConsumeInput() { return std::exchange(_input, Vector2{0}) * Clock::Delta(); }

HardLookAimAssistController::HardLookAimAssistController(Camera* camera, IInputService* inputService,
                                                         IWeaponTargetsScanner* weaponTargetsScanner,
                                                         IPlayerTransformFollower* transformFollower)
    : AimAssistController(camera, inputService, weaponTargetsScanner),
      _transformFollower(transformFollower),
      _lookAtRoutine(CoroutineRunnerRoot::Instance().GetContainer()) {}
HardLookAimAssistController::~HardLookAimAssistController() { _lookAtRoutine->Recycle(); }

void HardLookAimAssistController::GetInput(IAimTarget* closestTarget) {
    IAimTarget* target = _weaponTargetsScanner->TargetInCrosshair();
    if (target == nullptr) target = closestTarget;
    // A turn in progress is never redirected to another target; it runs until it ends or is
    // stopped.
    if (target == nullptr || _lookAtRoutine->IsPlaying()) return;
    StopLookingAtTarget();
    _lookAtRoutine->Start(StartLookingAtRoutine(target));
}

Routine HardLookAimAssistController::StartLookingAtRoutine(Ref<IAimTarget> target) {
    const Vector3 start = _transformFollower->FollowTransform()->Forward();
    const float tilt = PitchOf(_camera->GetTransform().Forward()) - PitchOf(start);  // the camera's own tilt
    _transformFollower->SetInputContribution(Vector3{0});
    for (float turned = 0; target && target->IsValid() && _camera;) {
        const Vector3 way = Normalized(target->AimPoint() - _camera->GetTransform().Position());
        // The camera, not the transform it follows, must point at the target, so the tilt between
        // them is taken off. With a tilt of 10 degrees and a target 20 degrees down, the transform
        // goes to 10.
        const Vector3 goal = LookRotation(way) * FromEuler({-tilt, 0, 0}) * Vector3{0, 0, 1};
        // The speed is in radians per second, as it is compared with the angle from acos.
        turned += DevelopmentSettings::HipShooting().aimToTargetSpeed * Clock::Delta();
        const float whole = std::acos(std::clamp(glm::dot(start, goal), -1.0f, 1.0f));
        // After 0.2 of 0.8 radians the share is 0.25. If start and goal coincide, 1 avoids
        // dividing by zero. Once the share is 1, the view keeps following the target while it
        // stays valid.
        const float share = whole > 0 ? std::min(turned / whole, 1.0f) : 1;
        _transformFollower->SetBaseForward(glm::slerp(LookRotation(start), LookRotation(goal), share) *
                                           Vector3{0, 0, 1});
        co_await EndOfFrame{};
    }
}

/// Adds the camera's current pitch to the player's own input, so that the view doesn't jump.
void HardLookAimAssistController::StopLookingAtTarget() {
    _lookAtRoutine->Stop();
    const Vector3 angles = ToEuler(LookRotation(_transformFollower->BaseForward()));
    _transformFollower->SetBaseForward(FromEuler({0, angles.y, angles.z}) * Vector3{0, 0, 1});
    // Brings the angle into a signed range: 350 becomes -10, a small look upwards instead of
    // nearly a full turn down.
    const float pitch = angles.x > 180 ? angles.x - 360 : angles.x;
    _transformFollower->SetInputContribution(_transformFollower->InputContribution() + Vector3{pitch, 0, 0});
}

}  // namespace game
