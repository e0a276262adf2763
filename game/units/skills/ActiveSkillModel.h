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
    float chargeCooldown = 0;           // seconds for one charge
    bool takeChargeOnComplete = false;  // when it ends, not when it starts
    bool treatChargesAsCooldown = true;
    int breakPriority = 0;                                    // of its hits, and of what may interrupt it
    ButtonState useButtonTrigger = ButtonState::None;         // flags
    bool allowRun = false;                                    // the unit goes on moving
    const SearchUnitConfig* searchConfig = nullptr;           // nullptr: it needs no target
    std::vector<const SearchUnitConfig*> extraSearchConfigs;  // tried in their order

private:
    mutable std::string _skillKey;  // empty: of its key and its kind, from the first look on

    DESCRIBED(ActiveSkillModel)
};

}  // namespace game
