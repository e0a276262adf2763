#include "game/units/skills/ActiveSkillModel.h"

#include <typeinfo>

#include "engine/base/TypeName.h"
#include "engine/container/ObjectResolver.h"
#include "game/units/skills/search/SearchUnitConfig.h"

namespace game {

DESCRIBE_DERIVED(ActiveSkillModel, SkillModel, maxCharges, chargeCooldown, takeChargeOnComplete, treatChargesAsCooldown,
                 breakPriority, useButtonTrigger, allowRun, searchConfig, extraSearchConfigs, _skillKey)

const std::string& ActiveSkillModel::SkillKey() const {
    if (_skillKey.empty()) _skillKey = key + "_skill_" + ShortNameOf(typeid(*this));
    return _skillKey;
}

}  // namespace game
