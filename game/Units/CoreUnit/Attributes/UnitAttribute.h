/*
 * Defines the named flags that units carry and the constants through which code refers to them.
 * The state of a unit holds the flags; the utility functions check them there or in a plain list.
 */
#pragma once
#include <array>
#include <span>
#include <string_view>

#include "engine/base/Each.h"
#include "engine/base/TextId.h"
#include "game/Units/CoreUnit/Attributes/AttributeConditionOperator.h"

namespace game {
using namespace engine;

class IUnit;

/// A named flag of a unit. Two that are not set are not equal.
class UnitAttribute : public TextId {
public:
    UnitAttribute() = default;
    explicit UnitAttribute(std::string_view name) : TextId(name) {}
    std::string_view Name() const { return Value().value_or(""); }
    // Because an unset attribute does not even equal itself, searching a list for one never
    // succeeds.
    bool operator==(const UnitAttribute& other) const { return !IsMissing() && !other.IsMissing() && IsSame(other); }
};

/// The attributes that code knows, each named like its field.
struct UnitAttributesUtility {
// Turns each name into both the field and its text, so renaming a field also changes the text that
// data has to use.
#define GAME_UNIT_ATTRIBUTE(Self, x) inline static const UnitAttribute x{#x};
    ENGINE_EACH(GAME_UNIT_ATTRIBUTE, , Dying, Invulnerable, Evading, Moving, UsingSkill, TakingDamage, Dead, Stunned,
                InAir, Laying, StandingUp, FlyingUp, FlyingDown, ForceMoving, IgnoreDropWeapon, MovingToWall,
                CanUseSkill, ControlledByJoystick, Waiting, UsingBaseAttack, Climbing, Invisible, OnPillar, Crouch,
                Falling, Landing, WallRunning, BlockAirControls, IsBot, CinematicPlaying, RestoreUnitLayerOnGroundHit,
                InBattle, HasAgro, FloatInAir, Initialization, JustSpawned, ForceInBattle, BlockRunAnimation,
                DisableSkills, InVehicle, LeaveVehicle, SitToVehicleRequested, StaticUnit, IgnoreFallDamage, IsAiming,
                HasGun, CanBeTarget, DeadInMelee, Challenge, DisableDeathFlickering, VisualDespawn,
                IsShootingRangeStateEnabled, HasTrampolineImpulse, TornadoChallenge, Dance, Idle, Teleporting,
                IgnoreAimTarget, ForceKeepRagdoll)
#undef GAME_UNIT_ATTRIBUTE
    inline static const std::array DeadAttributes{Dying, Dead};
    // These arrays copy the constants above and must stay below them, because static members of a
    // class are initialised in the order of their definition.
    inline static const std::array SittingAttributes{OnPillar, Crouch};
    inline static const std::array InBattleAttributes{InBattle, ForceInBattle};

    static bool PassedCondition(std::span<const UnitAttribute> attributes, const UnitAttribute& attribute,
                                AttributeConditionOperator conditionOperator);
    static bool HasAttribute(const IUnit* unit, const UnitAttribute& attribute);
};

}  // namespace game
