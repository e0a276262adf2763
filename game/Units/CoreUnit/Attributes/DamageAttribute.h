/*
 * Gives kinds of damage a typed, named id and gathers the ones that code refers to. A damage
 * object carries a list of these, and the utility functions test or change that list.
 */
#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "engine/base/TextId.h"
#include "game/Units/CoreUnit/Attributes/AttributeConditionOperator.h"

namespace game {
using namespace engine;

class DamageObject;

/// A named kind of damage.
struct DamageAttribute : EntityId<DamageAttribute> {
    using EntityId::EntityId;
    // An id without a value reads as an empty name.
    std::string_view Name() const { return Value().value_or(""); }
};

/// The kinds that code knows.
struct DamageAttributesUtility {
    // Field and text differ: data has to say IgnoreAutoFacing. The other constants here use their
    // field name as text.
    inline static const DamageAttribute DisableFacing{"IgnoreAutoFacing"};
    inline static const DamageAttribute PullToSource{"PullToSource"};
    inline static const DamageAttribute ComboFinished{"ComboFinished"};
    inline static const DamageAttribute KnockDown{"KnockDown"};
    inline static const DamageAttribute IgnoreTeam{"IgnoreTeam"};
    inline static const DamageAttribute NoFocus{"NoFocus"};
    inline static const DamageAttribute CanAttackLayingTargets{"CanAttackLayingTargets"};
    inline static const DamageAttribute IgnoreDeathValidationReactions{"IgnoreDeathValidationReactions"};
    inline static const DamageAttribute Ranged{"Ranged"};
    inline static const DamageAttribute Melee{"Melee"};
    inline static const DamageAttribute Car{"Car"};
    // SubtractHealthHandler builds analytics names from this text, giving Tank or TankExplosion,
    // so changing it changes the reports too.
    inline static const DamageAttribute Tank{"Tank"};
    inline static const DamageAttribute VehicleWeapon{"VehicleWeapon"};
    inline static const DamageAttribute Drowned{"Drowned"};
    inline static const DamageAttribute Explosion{"Explosion"};
    inline static const DamageAttribute Rpg{"Rpg"};
    inline static const DamageAttribute Barrel{"Barrel"};
    inline static const DamageAttribute Clown{"Clown"};
    inline static const DamageAttribute ForceKill{"ForceKill"};
    inline static const DamageAttribute Dance{"Dance"};
    inline static const DamageAttribute Tornado{"Tornado"};

    static bool PassedCondition(std::span<const DamageAttribute> attributes, const DamageAttribute& attribute,
                                AttributeConditionOperator conditionOperator);
    static bool HasAttribute(const DamageObject& damage, const DamageAttribute& attribute);
    // Returns a reference to a changeable vector, which is why the damage is not const here,
    // unlike in HasAttribute.
    static std::vector<DamageAttribute>& Attributes(DamageObject& damage);
};

}  // namespace game
