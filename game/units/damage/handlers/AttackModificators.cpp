/*
 * Implements the changes that can be made to a hit before it is applied. CreateModificator wraps a
 * data object in a small Modificator, whose Modify forwards to the data's own override. The
 * numbers therefore stay in the data object, and the DamageObject is edited in place.
 */
#include "game/units/damage/handlers/AttackModificators.h"

#include <algorithm>
#include <cmath>
#include <typeinfo>

#include "engine/base/TypeName.h"
#include "game/common/log/DevLogs.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/reactions/UnitReactionData.h"

namespace game {

DESCRIBE(DamageValueAttackModificatorData, ExpressionMultiplication)
DESCRIBE(ChangeExplosionAttacksModificatorData, ExpressionMultiplication, DamageLimit)
DESCRIBE(ClearReactionAttacksModificatorData)
DESCRIBE(DamageAttributeAttacksModificatorData, AddAttributes, RemoveAttributes)
DESCRIBE(DoNotPlayEffectsModificatorData)
DESCRIBE(StunDurationAttackModificatorData, StunExpression, StunExpressionMultiplication, WebDisableExpression,
         WebDisableExpressionMultiplication)

class AbstractAttackModificatorData::Modificator final : public IAttackModificator {
public:
    explicit Modificator(const AbstractAttackModificatorData& data) : _data(data) {}
    void Modify(DamageObject& damage) const override { _data.Modify(damage); }

private:
    // Not a copy: the data object must live at least as long as the modificator made from it.
    const AbstractAttackModificatorData& _data;
};

std::shared_ptr<IAttackModificator> AbstractAttackModificatorData::CreateModificator() const {
    return std::make_shared<Modificator>(*this);
}
std::string AbstractAttackModificatorData::Name() const {
    std::string name = ShortNameOf(typeid(*this));
    // Cuts at the last "Data", so ClearReactionAttacksModificatorData loses just its ending. If
    // there is none, rfind returns npos and the whole name is kept.
    return name.substr(0, name.rfind("Data"));
}

void DamageValueAttackModificatorData::Modify(DamageObject& damage) const {
    // 15 * 0.5 = 7.5 becomes 7. The default multiplier of 0 removes the damage altogether.
    damage.data.damage = std::floor(damage.data.damage * ExpressionMultiplication);
}

void ChangeExplosionAttacksModificatorData::Modify(DamageObject& damage) const {
    // The limit applies after multiplying and before rounding: 100 * 0.5 = 50 under a limit of
    // 30.5 gives 30.
    damage.data.damage = std::floor(std::min(damage.data.damage * ExpressionMultiplication, DamageLimit));
}

void ClearReactionAttacksModificatorData::Modify(DamageObject& damage) const { damage.reactions.Reactions.clear(); }

void DamageAttributeAttacksModificatorData::Modify(DamageObject& damage) const {
    std::vector<DamageAttribute>& attributes = damage.data.Attributes;
    // Removal comes before adding, so an attribute in both lists ends up on the hit. One entry
    // takes away one copy: removing A from A, A leaves A.
    for (const DamageAttribute& attribute : RemoveAttributes) {
        auto found = std::find(attributes.begin(), attributes.end(), attribute);
        // Erasing at end() is undefined, so an absent attribute is skipped.
        if (found != attributes.end()) attributes.erase(found);
    }
    attributes.insert(attributes.end(), AddAttributes.begin(), AddAttributes.end());
}

void DoNotPlayEffectsModificatorData::Modify(DamageObject& damage) const { damage.effects.showFX = false; }

void StunDurationAttackModificatorData::Modify(DamageObject& damage) const {
    for (const auto& reaction : damage.reactions.Reactions) {
        // Other kinds of reaction fail the cast and stay as they are.
        if (auto* stun = dynamic_cast<StunnReactionData*>(reaction.get())) {
            stun->recoveryDuration *= StunExpressionMultiplication;
        }
    }
    if (auto info = DevLogs::Info()) info.Log("Cut stun duration");
}

}  // namespace game
