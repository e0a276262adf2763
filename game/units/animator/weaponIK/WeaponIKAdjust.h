#pragma once
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Type.h"
#include "game/units/animator/weaponIK/IKOffsets.h"

namespace game {
using namespace engine;

enum class WeaponIKAdjustState { Standing, StandingAiming, FallingAiming };
DESCRIBE_ENUM(WeaponIKAdjustState, Standing, StandingAiming, FallingAiming)

/// Where hands and elbows go in one posture, relative to their animated places.
struct WeaponIKAdjust {
    WeaponIKAdjustState state = WeaponIKAdjustState::Standing;
    IKOffsetTransform weaponHandOffset, weaponHintOffset, supportHandOffset, supportHintOffset;
    IKOffsetSpine spineOffset;

    DESCRIBED(WeaponIKAdjust)
};

/// The postures for some types of weapon: an authored asset. Postures that it leaves out stay as animated.
struct WeaponIKAdjustSettings {
    static constexpr std::array PossibleStates{WeaponIKAdjustState::Standing, WeaponIKAdjustState::StandingAiming,
                                               WeaponIKAdjustState::FallingAiming};

    void AfterLoad() { AddDefaultStates(); }
    void AddDefaultStates();
    bool HasAllDefaultStates() const;
    void AddIKAdjust(WeaponIKAdjustState state, bool isLeftWeapon);
    const WeaponIKAdjust* GetIKAdjust(WeaponIKAdjustState state, bool isLeftWeapon) const;  // nullptr: none

    std::vector<std::string> weaponCategories{"Pistol"};
    std::vector<WeaponIKAdjust> ikAdjustsLeft, ikAdjustsRight;  // the hand that holds the weapon

    DESCRIBED(WeaponIKAdjustSettings)
};

/// Everything a skin needs to hold weapons: an authored asset.
struct WeaponIKAdjustList {
    const WeaponIKAdjustSettings* GetWeaponIK(std::string_view category) const;  // nullptr: none
    int IndexOfIK(const WeaponIKAdjustSettings* settings) const;                 // -1: none

    // Where the support hand grips: local position and rotation in degrees, for right-handed and left-handed weapons.
    Vector3 ikTargetPositionOffsetR{0}, ikTargetRotationOffsetR{0};
    Vector3 ikTargetPositionOffsetL{0}, ikTargetRotationOffsetL{0};
    std::vector<WeaponIKAdjustSettings*> weaponIKAdjusts;

    DESCRIBED(WeaponIKAdjustList)
};

}  // namespace game
