/*
 * Names kinds of damage and tests for them. Conditions hand a list to PassedCondition, while code
 * that has a hit calls HasAttribute or edits its list through Attributes.
 */
#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "engine/base/Each.h"
#include "engine/base/TextId.h"
#include "game/units/attributes/AttributeConditionOperator.h"

namespace game {
using namespace engine;

class DamageObject;

/// A named kind of damage.
struct DamageAttribute : EntityId<DamageAttribute> {
    using EntityId::EntityId;
    std::string_view Name() const { return Value().value_or(""); }
};

/// The kinds used in code. Like the unit attributes, they are initialised before any static list made of them.
struct DamageAttributesUtility {
// Gives each constant its own name as text, so Ranged holds "Ranged". DisableFacing is declared
// apart from the list because its text, "IgnoreAutoFacing", differs from its name.
#define GAME_DAMAGE_ATTRIBUTE(Self, x) [[gnu::init_priority(200)]] inline static const DamageAttribute x{#x};
    ENGINE_EACH(GAME_DAMAGE_ATTRIBUTE, , PullToSource, ComboFinished, KnockDown, IgnoreTeam, NoFocus,
                CanAttackLayingTargets, IgnoreDeathValidationReactions, Ranged, Melee, Car, Tank, VehicleWeapon,
                Drowned, Explosion, Rpg, Barrel, Clown, ForceKill, Dance, Tornado)
#undef GAME_DAMAGE_ATTRIBUTE
    [[gnu::init_priority(200)]] inline static const DamageAttribute DisableFacing{"IgnoreAutoFacing"};

    // An empty list passes for Excluded and fails for Included.
    static bool PassedCondition(std::span<const DamageAttribute> attributes, const DamageAttribute& attribute,
                                AttributeConditionOperator conditionOperator);
    static bool HasAttribute(const DamageObject& damage, const DamageAttribute& attribute);
    static std::vector<DamageAttribute>& Attributes(DamageObject& damage);
};

}  // namespace game
