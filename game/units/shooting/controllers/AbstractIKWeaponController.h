#pragma once
#include <memory>

#include "engine/base/AnimationCurve.h"
#include "game/units/UnitComponent.h"
#include "game/units/shooting/IWeaponIKController.h"

namespace game {

class ArmAimAlign;
class IHeadTrack;
class IUnit;

struct IkControllerSettings {
    bool ignoreEquip = false;  // the hands also follow while the weapon is being drawn
    // How quickly each value approaches its target, as a share of the difference per second:
    float armsLayerActivationSpeed = 8, weaponHandActivationSpeed = 8, supportHandActivationSpeed = 10;
    float weaponHandAdjustSpeed = 12, supportHandAdjustSpeed = 12;
    AnimationCurve supportHandAdjustEvaluator = AnimationCurve::Linear();
    float weaponWeightToActivateSupportHand = 0.6f;

    DESCRIBED(IkControllerSettings)
};
struct IKArmsAlignmentSettings {
    bool smoothIKAlignmentPoint = false;
    float smoothArmIKRotation = 30;
    float maxVerticalAimAngle = 60, maxHorizontalAimAngle = 20;  // degrees
    float smoothArmWeight = 24;                                  // per second
    bool alignArmToHitPoint = true;                              // even while nobody is aiming

    DESCRIBED(IKArmsAlignmentSettings)
};

/// Lets a unit hold its weapon, grip it with the second hand and point it, on top of its animation.
class AbstractIKWeaponController : public UnitComponent, public IWeaponIKController {
public:
    AbstractIKWeaponController();
    ~AbstractIKWeaponController() override;
    bool HasActiveWeapon = false;
    bool IsWeaponHidden = false;

    SceneObject& gameObject() const override { return Object(); }
    IKSolver* LeftIK() const override { return _leftIK.get(); }
    IKSolver* RightIK() const override { return _rightIK.get(); }
    const game::WeaponIKAdjustList* WeaponIKAdjustList() const override;
    void SetWeaponIKAdjustList(const game::WeaponIKAdjustList* list) override;
    const WeaponIKAdjustSettings* CurrentWeaponIKSettings() const override { return _currentWeaponIKSettings; }
    const WeaponIKAdjust* CurrentIKAdjust() const override { return _currentIKAdjust; }
    WeaponIKAdjustState CurrentIKAdjustState() const override { return _currentIKAdjustState; }
    void UpdateWeaponIK() override { SetCurrentIKAdjustState(_currentIKAdjustState); }
    bool EditingIKGlobalOffset() const override { return _editingIKGlobalOffset; }
    void SetEditingIKGlobalOffset(bool isEditing) override { _editingIKGlobalOffset = isEditing; }
    bool IsCrouching() const override { return _isCrouching; }
    void SetIsCrouching(bool isCrouching) override { _isCrouching = isCrouching; }

protected:
    virtual bool IsAimingNow() const = 0;
    virtual bool IsReloadingNow() const = 0;
    virtual bool IsAvailableHeadTrack() const = 0;
    virtual Vector3 GetCurrentAimPoint() const = 0;
    virtual bool IsStateAvailableToIK() const = 0;

    void OnCreated() override;
    void OnStart() override;
    void OnDisabled() override;

    void SetWeaponTypeAnimator(int value);
    void SetHasWeaponAnimator(bool value);
    void SetIsAimingAnimator(bool value);
    void SetCurrentIKAdjustState(WeaponIKAdjustState state);

    void UpdateUpperBodyLayerWeight(float speed);
    void IKWeaponUpdate(bool isUsingLeftHand, bool isSupportHandActive, Vector3 aimPoint, bool fullUpdate);
    void UpdateHeadTrack(bool isFullUpdate);
    void UpdateSupportArmOffset(bool isUsingLeftHand);
    void ValidateArmsIKSolvers();
    void ResetIK();
    void Reset();
    void IKHandsUpdate() {
        ValidateArmsIKSolvers();
        ResetIK();
    }
    float GetUpperBodyAnimationProgress();

    IkControllerSettings _settings;
    IKArmsAlignmentSettings _armsAlignmentSettings;
    const WeaponIKAdjustSettings* _currentWeaponIKSettings = nullptr;
    const WeaponIKAdjust* _currentIKAdjust = nullptr;

private:
    void OnSkinChanged();
    int UpperBodyLayerIndex();
    bool IsUseSupportHandIK() const;
    void AlignArm(ArmAimAlign& arm, Vector3 aimPoint) const;
    void AimArm(ArmAimAlign& arm, Vector3 aimPoint, bool isAiming);
    void UpdateSupportHandIK(IKSolver& hand, bool isGripping, bool isValid);

    WeaponIKAdjustState _currentIKAdjustState = WeaponIKAdjustState::Standing;
    IHeadTrack* _headTrack = nullptr;
    std::unique_ptr<IKSolver> _leftIK, _rightIK;
    bool _ikCreated = false;
    bool _hasSteadyAlignment = false;
    bool _editingIKGlobalOffset = false, _isCrouching = false;
    ArmAimAlign* _leftArmAim = nullptr;
    ArmAimAlign* _rightArmAim = nullptr;
    // 0 to 1
    float _weaponHandIKWeight = 0, _onlyArmsLayerWeight = 0, _supportHandIKWeight = 0, ArmAimAlignmentWeight = 0;
    int _upperBodyLayerIndex = -1;

    DESCRIBED(AbstractIKWeaponController)
};

/// Moves the marker of a hand or an elbow to where this weapon needs it.
struct WeaponIKUtility {
    static void ApplyOffsetToTargetBone(const IKOffsetTransform& offset, Transform& target, bool isValidIK,
                                        float adjustSmooth);
    /// At the head, turned like the body is now: a reference for an aiming arm's angles. Keeps an existing one.
    static void CreateAimAngleReference(const IUnit& unit, Ref<Transform>& reference);
};

}  // namespace game
