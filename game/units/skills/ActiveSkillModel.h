#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "game/common/input/ButtonState.h"
#include "game/units/skills/SkillModel.h"

namespace engine {
class IObjectResolver;
}

namespace game {
using namespace engine;

class IActiveSkill;
class IUnit;
struct SearchUnitConfig;

struct ActiveSkillModel : SkillModel {
    virtual std::shared_ptr<IActiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const = 0;
    virtual float AttackImpact() const { return 1; }
    const std::string& SkillKey() const override;

    int maxCharges = 1;
    float chargeCooldown = 0;           // seconds per charge
    bool takeChargeOnComplete = false;  // rather than at the start
    bool treatChargesAsCooldown = true;
    int breakPriority = 0;                                    // of its hits, and needed to interrupt it
    ButtonState useButtonTrigger = ButtonState::None;         // flags
    bool allowRun = false;                                    // the unit can keep moving
    const SearchUnitConfig* searchConfig = nullptr;           // nullptr: it needs no target
    std::vector<const SearchUnitConfig*> extraSearchConfigs;  // tried in this order

private:
    mutable std::string _skillKey;  // cached when first read; empty: not yet

    DESCRIBED(ActiveSkillModel)
};

}  // namespace game
