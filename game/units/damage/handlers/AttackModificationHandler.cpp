// Changes hits for victims in a certain state.
#include "engine/base/Type.h"
#include "game/units/attributes/Conditions.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/damage/UnitDamageHandlersConfig.h"
#include "game/units/damage/handlers/AbstractDamageHandler.h"
#include "game/units/damage/handlers/AttackModificators.h"

namespace game {
namespace {

// Both the settings of such a step and its factory. The handlers it builds refer back to it, so it
// must outlive them.
struct AttackModificationHandlerBuilder : AbstractDamageHandlerBuilder {
    std::shared_ptr<IDamageHandler> Build(IObjectResolver&) const override;
    std::string Name() const override {
        // Without a configured name, the class name minus its suffix is used, here
        // AttackModification.
        return HandlerName.empty() ? AbstractDamageHandlerBuilder::Name() : HandlerName;
    }

    std::string HandlerName;
    std::shared_ptr<IUnitCondition> AllowedUnitAttributesCondition;      // of the victim
    std::shared_ptr<IDamageAttributeCondition> TriggerDamageCondition;   // of the hit
    std::shared_ptr<IDamageAttributeCondition> PiercingDamageCondition;  // these hits stay unchanged; may be absent
    std::vector<std::shared_ptr<AbstractAttackModificatorData>> Modificators;

    DESCRIBED(AttackModificationHandlerBuilder)
};

class AttackModificationHandler final : public LinearDamageHandler {
public:
    explicit AttackModificationHandler(const AttackModificationHandlerBuilder& config) : _config(config) {
        // Modificators are made once, in the configured order. Entries added to the config later
        // are not picked up, whereas the conditions are read anew on each hit.
        for (const auto& data : config.Modificators) _modificators.push_back(data->CreateModificator());
    }

private:
    std::string Name() const override { return _config.Name(); }
    void ExecuteHandler(IUnit* unit, DamageObject& damage, DamageHandlerArguments&) override {
        // A reference to the hit's own list. All conditions are tested before the first
        // modificator runs, so one that edits attributes cannot change the decision made here,
        // though later steps see its edits.
        const std::vector<DamageAttribute>& attributes = damage.data.Attributes;
        // Both conditions must be set, unlike the piercing one. If either fails, the hit still
        // goes on to the next step, just unchanged.
        if (!_config.AllowedUnitAttributesCondition->IsPassed(unit) ||
            !_config.TriggerDamageCondition->IsPassed(attributes)) {
            return;
        }
        const IDamageAttributeCondition* pierces = _config.PiercingDamageCondition.get();
        if (pierces != nullptr && pierces->IsPassed(attributes)) return;
        // Each modificator works on the result of the one before. Two DamageValue ones at 0.5 turn
        // 15 into 7 and then 3, as each rounds down.
        for (const auto& modificator : _modificators) modificator->Modify(damage);
    }

    const AttackModificationHandlerBuilder& _config;
    std::vector<std::shared_ptr<IAttackModificator>> _modificators;
};

std::shared_ptr<IDamageHandler> AttackModificationHandlerBuilder::Build(IObjectResolver&) const {
    return std::make_shared<AttackModificationHandler>(*this);
}

DESCRIBE(AttackModificationHandlerBuilder, HandlerName, AllowedUnitAttributesCondition, TriggerDamageCondition,
         PiercingDamageCondition, Modificators)

}  // namespace
}  // namespace game
