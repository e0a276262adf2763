#include "game/units/skills/AddAttributesModel.h"

#include "engine/base/Owned.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/skills/AbstractPassiveSkill.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE_DERIVED(AddAttributesModel, PassiveSkillModel, attributes)

namespace {

class AddAttributesPassiveSkill final : public PassiveSkillOf<AddAttributesModel> {
public:
    AddAttributesPassiveSkill(const AddAttributesModel& model, IUnit* unit) : PassiveSkillOf(model, unit) {}

private:
    void EnableOnUnit() override { Unit->State()->Attributes()->TryApply(Model.attributes); }
    void DisableOnUnit() override { Unit->State()->Attributes()->TryRemove(Model.attributes); }
};

}  // namespace

std::shared_ptr<IPassiveSkill> AddAttributesModel::CreateSkill(IUnit* unit, IObjectResolver&) const {
    return MakeShared<AddAttributesPassiveSkill>(*this, unit);
}

}  // namespace game
