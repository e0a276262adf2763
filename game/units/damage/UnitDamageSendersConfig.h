/*
 * Holds the settings for sending attacks: which senders run for players and NPCs, which attributes
 * go with which units, and which modificators go with which units and hits. The structs only carry
 * data; the changes to a hit are made by the TryModify overrides.
 */
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "game/units/attributes/DamageAttribute.h"

namespace game {
using namespace engine;

class DamageObject;
class IDamageAttributeCondition;
class IUnit;
class IUnitCondition;

class AbstractDamageModificator {
public:
    virtual ~AbstractDamageModificator() = default;
    virtual void TryModify(IUnit* unit, DamageObject& damage) const = 0;
};
/// Multiplies blows by their sender's power.
class PowerModificator final : public AbstractDamageModificator {
public:
    void TryModify(IUnit* unit, DamageObject& damage) const override;

    DESCRIBED(PowerModificator)
};
struct UnitToDamageAttributeConfig {
    std::shared_ptr<IUnitCondition> Condition;
    // The type is qualified because the member has the same name, which would otherwise change its
    // meaning inside the struct.
    game::DamageAttribute DamageAttribute;

    DESCRIBED(UnitToDamageAttributeConfig)
};
struct ModificationConfig {
    std::shared_ptr<IUnitCondition> Condition;
    std::shared_ptr<IDamageAttributeCondition> DamageAttribute;
    // Held by pointer to the base class, so one list can mix different kinds of modificator.
    std::vector<std::shared_ptr<AbstractDamageModificator>> Modificators;

    DESCRIBED(ModificationConfig)
};
struct UnitDamageSendersConfig {
    std::vector<std::string> playerHandlers;  // class names, in the order they run
    std::vector<std::string> enemyHandlers;   // for all NPCs; empty: same as the player's
    std::vector<UnitToDamageAttributeConfig> AttributeConfigs;
    std::vector<ModificationConfig> ModificationConfigs;

    const std::vector<std::string>& GetTypesChain(bool isPlayer) const {
        // A player gets playerHandlers even if that list is empty. The reference points into this
        // config and must not outlive it.
        return isPlayer || enemyHandlers.empty() ? playerHandlers : enemyHandlers;
    }

    DESCRIBED(UnitDamageSendersConfig)
};

}  // namespace game
