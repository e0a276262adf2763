#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "game/units/attributes/DamageAttribute.h"

namespace game {
using namespace engine;

class DamageObject;

/// Changes a hit before it is applied.
class IAttackModificator {
public:
    virtual ~IAttackModificator() = default;
    virtual void Modify(DamageObject& damage) const = 0;
};

/// The data for a modificator, which reads its numbers here on each hit.
class AbstractAttackModificatorData {
public:
    virtual ~AbstractAttackModificatorData() = default;
    std::string Name() const;  // the class's, without "Data"
    virtual std::shared_ptr<IAttackModificator> CreateModificator() const;

protected:
    virtual void Modify(DamageObject& damage) const = 0;

private:
    class Modificator;
};

struct DamageValueAttackModificatorData : AbstractAttackModificatorData {
    void Modify(DamageObject& damage) const override;

    float ExpressionMultiplication = 0;  // multiplies the damage; the result is rounded down

    DESCRIBED(DamageValueAttackModificatorData)
};
struct ChangeExplosionAttacksModificatorData : AbstractAttackModificatorData {
    void Modify(DamageObject& damage) const override;

    float ExpressionMultiplication = 0;  // multiplies the damage; the result is rounded down
    float DamageLimit = 0;

    DESCRIBED(ChangeExplosionAttacksModificatorData)
};
struct ClearReactionAttacksModificatorData : AbstractAttackModificatorData {
    void Modify(DamageObject& damage) const override;
    DESCRIBED(ClearReactionAttacksModificatorData)
};
struct DamageAttributeAttacksModificatorData : AbstractAttackModificatorData {
    void Modify(DamageObject& damage) const override;

    std::vector<DamageAttribute> AddAttributes;     // even if the hit already has them
    std::vector<DamageAttribute> RemoveAttributes;  // removed once each

    DESCRIBED(DamageAttributeAttacksModificatorData)
};
struct DoNotPlayEffectsModificatorData : AbstractAttackModificatorData {
    void Modify(DamageObject& damage) const override;
    DESCRIBED(DoNotPlayEffectsModificatorData)
};
struct StunDurationAttackModificatorData : AbstractAttackModificatorData {
    void Modify(DamageObject& damage) const override;

    std::string StunExpression;
    float StunExpressionMultiplication = 0;  // multiplies each stun's duration
    std::string WebDisableExpression;
    float WebDisableExpressionMultiplication = 0;

    DESCRIBED(StunDurationAttackModificatorData)
};

}  // namespace game
