#pragma once
#include "game/units/animator/weaponIK/WeaponIKAdjust.h"

namespace engine {
class SceneObject;
}

namespace game {

class IKSolver;
class TestWeapon;

/// For tools that tune how a unit holds its weapon while you watch.
class IWeaponIKController {
public:
    virtual ~IWeaponIKController() = default;
    virtual SceneObject& gameObject() const = 0;
    virtual IKSolver* LeftIK() const = 0;  // nullptr: this skin hasn't held anything yet
    virtual IKSolver* RightIK() const = 0;
    virtual const game::WeaponIKAdjustList* WeaponIKAdjustList() const = 0;  // nullptr: none
    virtual void SetWeaponIKAdjustList(const game::WeaponIKAdjustList* list) = 0;
    virtual const WeaponIKAdjustSettings* CurrentWeaponIKSettings() const = 0;  // nullptr: none for this weapon
    virtual const WeaponIKAdjust* CurrentIKAdjust() const = 0;
    virtual WeaponIKAdjustState CurrentIKAdjustState() const = 0;
    virtual void UpdateWeaponIK() = 0;  // call it after changing the settings
    virtual bool LockAiming() const = 0;
    virtual void SetLockAiming(bool isLocked) = 0;        // the unit keeps aiming
    virtual TestWeapon* CurrentActiveWeapon() const = 0;  // nullptr: none
    virtual bool EditingIKGlobalOffset() const = 0;       // the second hand ignores the weapon's offsets
    virtual void SetEditingIKGlobalOffset(bool isEditing) = 0;
    virtual bool IsCrouching() const = 0;  // as set by the tool
    virtual void SetIsCrouching(bool isCrouching) = 0;
    virtual bool IsLeftHandedWeapon() const = 0;
};

}  // namespace game
