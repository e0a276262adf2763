/*
 * Corrects a unit's animated pose so that its hands hold the weapon, its arm points at the aim
 * point and its head and spine follow. IKWeaponUpdate treats the hands in a fixed order: weapon
 * hand, aiming arm, support hand. Separate updates blend the animator's arms layer and the head
 * track. The blend weights are members that move a little towards their goals with each update.
 * The solvers are made on demand and dropped when the skin changes or the component is disabled,
 * because they work on the bones of one skin.
 */
#include "game/units/shooting/controllers/AbstractIKWeaponController.h"

#include <glm/gtc/quaternion.hpp>

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorState.h"
#include "engine/animation/HumanBone.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/UnitAnimatorUtility.h"
#include "game/units/animator/headIK/IHeadTrack.h"
#include "game/units/animator/weaponIK/ArmAimAlign.h"
#include "game/units/animator/weaponIK/ArmBonesProvider.h"
#include "game/units/animator/weaponIK/IKSolver.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/shooting/weapon/TestWeapon.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE(IkControllerSettings, ignoreEquip, armsLayerActivationSpeed, weaponHandActivationSpeed,
         supportHandActivationSpeed, weaponHandAdjustSpeed, supportHandAdjustSpeed, supportHandAdjustEvaluator,
         weaponWeightToActivateSupportHand)
DESCRIBE(IKArmsAlignmentSettings, smoothIKAlignmentPoint, smoothArmIKRotation, maxVerticalAimAngle,
         maxHorizontalAimAngle, smoothArmWeight, alignArmToHitPoint)
DESCRIBE_DERIVED(AbstractIKWeaponController, UnitComponent, _settings, _armsAlignmentSettings)

namespace {

// These must match the parameter names in the animator.
constexpr int HasWeaponHash = NameHash("HasWeapon"), IsAimingHash = NameHash("IsAiming"),
              WeaponTypeHash = NameHash("WeaponType");

float Step(float speed) { return std::clamp(speed * Clock::Delta(), 0.0f, 1.0f); }
// Covers a share of what remains, so it slows down near the goal: with a share of 0.2, going from
// 0 to 1 gives 0.2, 0.36, 0.488. It arrives exactly only when the share is 1, so code that waits
// for a weight has to use a threshold.
void MoveTo(float& value, float goal, float speed) { value += (goal - value) * Step(speed); }

}  // namespace

// Defined here, where IKSolver is a complete type, since the unique_ptr members must be able to
// delete one.
AbstractIKWeaponController::AbstractIKWeaponController() = default;
AbstractIKWeaponController::~AbstractIKWeaponController() = default;

// ---- skin

void AbstractIKWeaponController::OnCreated() {
    Unit()->OnChangeSkin().Add({this, &AbstractIKWeaponController::OnSkinChanged});
}
// Sets up the first skin in the same way as a later change of skin.
void AbstractIKWeaponController::OnStart() { OnSkinChanged(); }
void AbstractIKWeaponController::OnDisabled() { Reset(); }

void AbstractIKWeaponController::OnSkinChanged() {
    UpdateWeaponIK();
    Reset();  // the bones now belong to the new skin
    // Makes the index be looked up again in the new animator. Its users take an index of 0 or more
    // as proof that there is an animator, so a stale one must not survive.
    _upperBodyLayerIndex = -1;
    _headTrack = Unit()->Animator() == nullptr ? nullptr : Unit()->Animator()->HeadTrack();
    if (_headTrack != nullptr) _headTrack->Setup({this, [this] { return IsAvailableHeadTrack(); }});
}

// ---- animator

void AbstractIKWeaponController::SetWeaponTypeAnimator(int value) {
    // Without an animator the value is dropped, not remembered, so it has to be set again once
    // there is one. The same holds for the setters below.
    if (Unit()->HasAnimator()) Unit()->Animator()->SetAnimatorInt(WeaponTypeHash, value);
}
void AbstractIKWeaponController::SetHasWeaponAnimator(bool value) {
    if (Unit()->HasAnimator()) Unit()->Animator()->SetAnimatorBool(HasWeaponHash, value);
}
void AbstractIKWeaponController::SetIsAimingAnimator(bool value) {
    if (Unit()->HasAnimator()) Unit()->Animator()->SetAnimatorBool(IsAimingHash, value);
}
const game::WeaponIKAdjustList* AbstractIKWeaponController::WeaponIKAdjustList() const {
    return Unit()->HasAnimator() ? Unit()->Animator()->WeaponIKAdjustList() : nullptr;
}
void AbstractIKWeaponController::SetWeaponIKAdjustList(const game::WeaponIKAdjustList* list) {
    if (Unit()->HasAnimator()) Unit()->Animator()->SetWeaponIKAdjustList(list);
}
// Has to be called again when the weapon's settings or its hand change, because the adjustment is
// looked up only here. Without settings it becomes null, and IKWeaponUpdate then leaves the hands
// alone.
void AbstractIKWeaponController::SetCurrentIKAdjustState(WeaponIKAdjustState state) {
    _currentIKAdjustState = state;
    _currentIKAdjust = _currentWeaponIKSettings == nullptr
                           ? nullptr
                           : _currentWeaponIKSettings->GetIKAdjust(state, IsLeftHandedWeapon());
}

int AbstractIKWeaponController::UpperBodyLayerIndex() {
    // Looked up until it is found, then kept until the skin changes.
    if (_upperBodyLayerIndex < 0 && Unit()->HasAnimator()) {
        if (Animator* animator = Unit()->Animator()->AnimatorController()) {
            _upperBodyLayerIndex = animator->LayerIndex(UnitAnimatorUtility::OnlyArmsLayerName);
        }
    }
    return _upperBodyLayerIndex;
}
void AbstractIKWeaponController::UpdateUpperBodyLayerWeight(float speed) {
    const int layer = UpperBodyLayerIndex();
    if (layer < 0) return;
    const IUnitState& state = *Unit()->State();
    // The arms layer fades out in the air and during animations that don't want IK, so that they
    // move the arms themselves.
    const bool isHeld = HasActiveWeapon && !IsWeaponHidden && state.IsOnGround() && !state.IgnoreIKFromAnimator();
    MoveTo(_onlyArmsLayerWeight, isHeld ? 1.0f : 0.0f, speed);
    Unit()->Animator()->AnimatorController()->SetLayerWeight(layer, _onlyArmsLayerWeight);
}
// Gives 0 without a layer. AimArm uses the result as the goal of the arm's weight, hence the limit
// to 1.
float AbstractIKWeaponController::GetUpperBodyAnimationProgress() {
    const int layer = UpperBodyLayerIndex();
    if (layer < 0) return 0;
    return std::clamp(Unit()->Animator()->AnimatorController()->State(layer).Time, 0.0f, 1.0f);
}

// ---- hands

void AbstractIKWeaponController::ValidateArmsIKSolvers() {
    // Cheap once the solvers exist. Until the animator and the bones are there, each update tries
    // again.
    if (_ikCreated || !Unit()->HasAnimator()) return;
    Animator* animator = Unit()->Animator()->AnimatorController();
    IArmBonesProvider* bones = Unit()->Animator()->ArmBones();
    if (animator == nullptr || bones == nullptr) return;
    auto validate = [animator](std::unique_ptr<IKSolver>& solver, LimbGoal goal) {
        if (solver != nullptr && solver->IsValidBones()) return;
        solver = std::make_unique<IKSolver>(animator, goal);
        solver->UpdateIK();
    };
    validate(_leftIK, LimbGoal::LeftHand);
    validate(_rightIK, LimbGoal::RightHand);
    // Either may be null, so the users check before aligning an arm.
    _leftArmAim = bones->GetAimAlign(true);
    _rightArmAim = bones->GetAimAlign(false);
    _ikCreated = true;
}
// Keeps the solvers but lets go of the hands at once; afterwards they blend in again from 0.
void AbstractIKWeaponController::ResetIK() {
    if (_leftIK != nullptr) _leftIK->SetIKWeight(0);
    if (_rightIK != nullptr) _rightIK->SetIKWeight(0);
    _weaponHandIKWeight = _supportHandIKWeight = ArmAimAlignmentWeight = 0;
}
void AbstractIKWeaponController::Reset() {
    // Comes first, as it needs the solvers to take their weight off the old bones.
    ResetIK();
    _leftIK = nullptr;
    _rightIK = nullptr;
    _leftArmAim = _rightArmAim = nullptr;
    _ikCreated = false;
}

// Moves the grip point on the weapon itself, which UpdateSupportHandIK later reads as the goal of
// the hand. There must be an active weapon.
void AbstractIKWeaponController::UpdateSupportArmOffset(bool isUsingLeftHand) {
    const game::WeaponIKAdjustList* list = WeaponIKAdjustList();
    Transform* grip = CurrentActiveWeapon()->supportHandIKTargetOffset();
    if (list == nullptr || grip == nullptr) return;
    grip->SetLocalPosition(isUsingLeftHand ? list->ikTargetPositionOffsetL : list->ikTargetPositionOffsetR);
    grip->SetLocalRotation(FromEuler(isUsingLeftHand ? list->ikTargetRotationOffsetL : list->ikTargetRotationOffsetR));
}

bool AbstractIKWeaponController::IsUseSupportHandIK() const {
    const TestWeapon& weapon = *CurrentActiveWeapon();
    const IUnitState& state = *Unit()->State();
    const IKLocomotionOptions& options = state.IsStrafe() ? weapon.strafeIKOptions : weapon.freeIKOptions;
    if (!options.use) return false;
    // The amount of input tells the gait, each limit belonging to the slower one: 0.1 is still
    // idle, 0.3 is walking, 0.8 is running and 1.2 is sprinting.
    const float input = state.InputMagnitude();
    if (input <= 0.1f) return options.useOnIdle;
    if (input <= 0.5f) return options.useOnWalk;
    if (input <= 1) return options.useOnRun;
    return input > 1.5f || options.useOnSprint;
}

void AbstractIKWeaponController::AlignArm(ArmAimAlign& arm, Vector3 aimPoint) const {
    const TestWeapon& weapon = *CurrentActiveWeapon();
    // The weapon's two flags are named after the right arm but apply to whichever arm is passed.
    arm.AlignToArmToPosition(aimPoint, ArmAimAlignmentWeight, weapon.alignRightUpperArmToAim,
                             weapon.alignRightHandToAim);
}

void AbstractIKWeaponController::AimArm(ArmAimAlign& arm, Vector3 aimPoint, bool isAiming) {
    const TestWeapon& weapon = *CurrentActiveWeapon();
    // Copied with each update, so that changed settings take effect at once.
    arm.SmoothIKAlignmentPoint = _armsAlignmentSettings.smoothIKAlignmentPoint;
    arm.Smooth = _armsAlignmentSettings.smoothArmIKRotation;
    arm.MaxVerticalAlignmentAngle = _armsAlignmentSettings.maxVerticalAimAngle;
    arm.MaxHorizontalAlignmentAngle = _armsAlignmentSettings.maxHorizontalAimAngle;
    arm.SetAimReference(weapon.aimReference.Get());
    if (isAiming) {
        // The goal is the progress of the arms animation, so the arm turns to the aim point only
        // as far as it has been raised. When aiming ends, the weight drops to 0 without blending.
        MoveTo(ArmAimAlignmentWeight, GetUpperBodyAnimationProgress(), _armsAlignmentSettings.smoothArmWeight);
    } else {
        ArmAimAlignmentWeight = 0;
    }
    // Poses stored while the arm was still coming up, or during a shot's recoil, aren't fit to return to.
    constexpr float ArmIsUp = 0.95f;
    if (ArmAimAlignmentWeight < ArmIsUp) {
        _hasSteadyAlignment = false;
    } else if (weapon.CanShoot()) {
        _hasSteadyAlignment = true;
    }
    // While the arm rises, say at weight 0.5, the current pose is stored each time. At 0.97 with a
    // weapon ready to shoot the pose counts as steady and is still stored. Once a shot makes
    // CanShoot false, the last stored pose is restored instead, so that recoil doesn't add up in
    // the alignment.
    if (weapon.CanShoot() || !_hasSteadyAlignment) {
        arm.UpdateDefaultAlignment();
    } else {
        arm.RestoreToLastAlignment();
    }
    AlignArm(arm, aimPoint);
}

// Needs an active weapon. Only a full update moves the blend weights; any other applies the pose
// again with the weights that the last full one left, for instance after the animation has been
// written anew.
void AbstractIKWeaponController::IKWeaponUpdate(bool isUsingLeftHand, bool isSupportHandActive, Vector3 aimPoint,
                                                bool fullUpdate) {
    ValidateArmsIKSolvers();
    if (!_ikCreated) return;
    const IUnitState& state = *Unit()->State();
    if (state.IgnoreIKFromAnimator()) return ResetIK();
    const bool isAiming = IsAimingNow(), isValid = IsStateAvailableToIK();
    // When the state no longer allows IK, the weight fades instead of dropping, and the code below
    // keeps running meanwhile to bring the offsets back to zero.
    if (fullUpdate) MoveTo(_weaponHandIKWeight, isValid ? 1.0f : 0.0f, _settings.weaponHandActivationSpeed);
    if (_weaponHandIKWeight <= 0 || _currentIKAdjust == nullptr) return;

    IKSolver& weaponHand = isUsingLeftHand ? *_leftIK : *_rightIK;
    IKSolver& supportHand = isUsingLeftHand ? *_rightIK : *_leftIK;
    ArmAimAlign* arm = isUsingLeftHand ? _leftArmAim : _rightArmAim;

    weaponHand.SetIKWeight(_weaponHandIKWeight);
    const float adjust = _settings.weaponHandAdjustSpeed * Clock::Delta();
    WeaponIKUtility::ApplyOffsetToTargetBone(_currentIKAdjust->weaponHandOffset, *weaponHand.endBoneOffset, isValid,
                                             adjust);
    WeaponIKUtility::ApplyOffsetToTargetBone(_currentIKAdjust->weaponHintOffset, *weaponHand.middleBoneOffset, isValid,
                                             adjust);
    // The weapon hand has to be solved before the support hand, whose goal is on the weapon and
    // moves with it.
    weaponHand.AnimationToIK();

    const bool mayGrip = isAiming || IsUseSupportHandIK();
    if (!fullUpdate) {
        if (arm != nullptr) {
            arm->UpdateDefaultAlignment();
            AlignArm(*arm, aimPoint);
        }
        return UpdateSupportHandIK(supportHand, mayGrip, isValid);
    }

    if (arm != nullptr) AimArm(*arm, aimPoint, isAiming);
    // Aiming takes precedence: it keeps the support hand on the weapon even if the caller or the
    // state would leave it off. Otherwise the hand is released at once.
    if (!isAiming && (!isSupportHandActive || state.IsIgnoreSupportHandIK())) {
        _supportHandIKWeight = 0;
        return supportHand.SetIKWeight(0);
    }
    const bool isOnGround = state.IsOnGround() || state.IsTornadoChallenge();
    // The support hand waits until the weapon hand is mostly in place, as it would otherwise reach
    // for a weapon that is still moving there.
    const bool grips = mayGrip && !IsReloadingNow() && isOnGround &&
                       _weaponHandIKWeight >= _settings.weaponWeightToActivateSupportHand;
    // The curve is only asked at 0 and 1, so these two values are the weights for a free and a
    // gripping hand.
    MoveTo(_supportHandIKWeight, _settings.supportHandAdjustEvaluator.Evaluate(grips ? 1.0f : 0.0f),
           _settings.supportHandActivationSpeed);
    // During a reload the hand keeps its goal until its weight has faded, so it leaves the weapon
    // smoothly.
    UpdateSupportHandIK(supportHand, mayGrip && _supportHandIKWeight > 0, isValid);
}

void AbstractIKWeaponController::UpdateSupportHandIK(IKSolver& hand, bool isGripping, bool isValid) {
    hand.SetIKWeight(_supportHandIKWeight);
    Transform* grip = CurrentActiveWeapon()->supportHandIKTargetOffset();
    if (isGripping && grip != nullptr) {
        const float adjust = _settings.supportHandAdjustSpeed * Clock::Delta();
        // While the global offset is being edited, these offsets go back to zero so that they
        // don't mix with it.
        const bool isMoved = isValid && !_editingIKGlobalOffset;
        WeaponIKUtility::ApplyOffsetToTargetBone(_currentIKAdjust->supportHandOffset, *hand.endBoneOffset, isMoved,
                                                 adjust);
        WeaponIKUtility::ApplyOffsetToTargetBone(_currentIKAdjust->supportHintOffset, *hand.middleBoneOffset, isMoved,
                                                 adjust);
        // Read now and not earlier in the update, since the weapon hand and the arm have just
        // moved the weapon.
        hand.SetIKPosition(grip->Position());
        hand.SetIKRotation(grip->Rotation());
    }
    hand.AnimationToIK();  // which starts from there and adds the offsets
}

void AbstractIKWeaponController::UpdateHeadTrack(bool isFullUpdate) {
    if (_headTrack == nullptr) return;
    _headTrack->UpdateHeadTrack(isFullUpdate);
    if (!isFullUpdate) return;
    const bool isAiming = HasActiveWeapon && IsAimingNow();
    constexpr float LookSeconds = 1;
    if (isAiming) _headTrack->SetTemporaryLookPoint(GetCurrentAimPoint(), LookSeconds);
    if (!HasActiveWeapon || _currentWeaponIKSettings == nullptr || _currentIKAdjust == nullptr) {
        // Without a weapon or its adjustment, the head and spine return to their animated pose.
        _headTrack->LerpOffset(Vector2{0}, Vector2{0}, _weaponHandIKWeight);
    } else if (isAiming) {
        _headTrack->LerpOffset(_currentIKAdjust->spineOffset.spine, _currentIKAdjust->spineOffset.head,
                               _weaponHandIKWeight);
    } else {
        _headTrack->LerpOffset(_currentIKAdjust->spineOffset.spine, _currentIKAdjust->spineOffset.head);
    }
}

// Moves the bone's local offset a share of the way to the wanted one, or back to none if IK isn't
// valid. With a share of 0.25, an offset of 0.08 m is reached as 0.02, then 0.035 and so on.
void WeaponIKUtility::ApplyOffsetToTargetBone(const IKOffsetTransform& offset, Transform& target, bool isValidIK,
                                              float adjustSmooth) {
    const float share = std::clamp(adjustSmooth, 0.0f, 1.0f);
    const Vector3 place = isValidIK ? offset.position : Vector3{0};
    // The quaternion's first number is w, so this one means no turn.
    const Quaternion turn = isValidIK ? FromEuler(offset.eulerAngles) : Quaternion{1, 0, 0, 0};
    target.SetLocalRotation(glm::slerp(target.LocalRotation(), turn, share));
    target.SetLocalPosition(glm::mix(target.LocalPosition(), place, share));
}
void WeaponIKUtility::CreateAimAngleReference(const IUnit& unit, Ref<Transform>& reference) {
    const Animator* animator = unit.HasAnimator() ? unit.Animator()->AnimatorController() : nullptr;
    Transform* head = animator == nullptr ? nullptr : animator->Bone(HumanBone::Head);
    // An existing reference is kept, so calling this again does no harm.
    if (reference || head == nullptr) return;
    SceneObject* object = SceneObject::Create("aimAngleReference", head);
    object->SetTag("Ignore Ragdoll");
    reference = &object->GetTransform();
    // Placed at the head but turned like the body, so that its axes are those of the unit and not
    // of the head bone. As a child of the head it follows it from then on.
    reference->SetPose(head->Position(), unit.Body()->Transform()->Rotation());
}

}  // namespace game
