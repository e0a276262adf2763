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
    mutable std::string _skillKey;  // made when first read

    DESCRIBED(PassiveSkillModel)
};

/// A passive skill with charges that are used up and return.
struct ChargesPassiveSkillModel : PassiveSkillModel {
    int maxCharges = 1;
    float chargeCooldown = 0;  // seconds per charge

    DESCRIBED(ChargesPassiveSkillModel)
};

}  // namespace game
