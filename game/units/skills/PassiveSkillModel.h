#pragma once
#include <memory>
#include <string>

#include "engine/base/Type.h"
#include "game/units/skills/SkillModel.h"

namespace engine {
class IObjectResolver;
}

namespace game {
using namespace engine;

class IPassiveSkill;
class IUnit;

struct PassiveSkillModel : SkillModel {
    virtual std::shared_ptr<IPassiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const = 0;
    const std::string& SkillKey() const override;

    float duration = -1;  // s; negative: unlimited

private:
    mutable std::string _skillKey;  // made at the first look

    DESCRIBED(PassiveSkillModel)
};

/// A passive skill that is spent and comes back.
struct ChargesPassiveSkillModel : PassiveSkillModel {
    int maxCharges = 1;
    float chargeCooldown = 0;  // seconds for one charge

    DESCRIBED(ChargesPassiveSkillModel)
};

}  // namespace game
