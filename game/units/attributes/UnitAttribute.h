/*
 * Defines the flags that describe a unit's condition, and the constants and small groups that code
 * uses to ask about them. A flag can be built from other names too, so the constants aren't the
 * full set of possible flags. Tests go either through a list, as conditions do, or through a
 * unit's state.
 */
#pragma once
#include <array>
#include <span>
#include <string_view>

#include "engine/base/Each.h"
#include "engine/base/TextId.h"
#include "game/units/attributes/AttributeConditionOperator.h"

namespace game {
using namespace engine;

class IUnit;

/// A named flag of a unit. Two missing ones are not equal.
class UnitAttribute : public TextId {
public:
    UnitAttribute() = default;
    explicit UnitAttribute(std::string_view name) : TextId(name) {}
    // Gives an empty view when there is no text, so callers can append it without a check.
    std::string_view Name() const { return Value().value_or(""); }
    // A missing flag doesn't even equal itself, so std::find can't find one, and code that
    // collects flags has to filter them out first.
    bool operator==(const UnitAttribute& other) const { return !IsMissing() && !other.IsMissing() && IsSame(other); }
};

/// The attributes used in code, each named like its field. They are initialised before any static list made of them; by
/// default the compiler would initialise inline ones last.
struct UnitAttributesUtility {
// The field's name becomes its text, so renaming a field also changes the text that authored data
// has to match.
#define GAME_UNIT_ATTRIBUTE(Self, x) [[gnu::init_priority(200)]] inline static const UnitAttribute x{#x};
    ENGINE_EACH(GAME_UNIT_ATTRIBUTE, , Dying, Invulnerable, Evading, Moving, UsingSkill, TakingDamage, Dead, Stunned,
                InAir, Laying, StandingUp, FlyingUp, FlyingDown, ForceMoving, IgnoreDropWeapon, MovingToWall,
                CanUseSkill, ControlledByJoystick, Waiting, UsingBaseAttack, Climbing, Invisible, OnPillar, Crouch,
                Falling, Landing, WallRunning, BlockAirControls, IsBot, CinematicPlaying, RestoreUnitLayerOnGroundHit,
                InBattle, HasAgro, FloatInAir, Initialization, JustSpawned, ForceInBattle, BlockRunAnimation,
                DisableSkills, InVehicle, LeaveVehicle, SitToVehicleRequested, StaticUnit, IgnoreFallDamage, IsAiming,
                HasGun, CanBeTarget, DeadInMelee, Challenge, DisableDeathFlickering, VisualDespawn,
                IsShootingRangeStateEnabled, HasTrampolineImpulse, TornadoChallenge, Dance, Idle, Teleporting,
                IgnoreAimTarget, ForceKeepRagdoll, SentAfterPlayer, OffDuty)
#undef GAME_UNIT_ATTRIBUTE
    [[gnu::init_priority(201)]] inline static const std::array<UnitAttribute, 2> DeadAttributes{Dying, Dead};
    // Priority 201 comes after 200, so OnPillar and Crouch are already built when this array
    // copies them. Swapping the two numbers would copy flags that aren't constructed yet.
    [[gnu::init_priority(201)]] inline static const std::array<UnitAttribute, 2> SittingAttributes{OnPillar, Crouch};
    [[gnu::init_priority(201)]] inline static const std::array<UnitAttribute, 2> InBattleAttributes{InBattle,
                                                                                                    ForceInBattle};

    static bool PassedCondition(std::span<const UnitAttribute> attributes, const UnitAttribute& attribute,
                                AttributeConditionOperator conditionOperator);
    static bool HasAttribute(const IUnit* unit, const UnitAttribute& attribute);
};

}  // namespace game
