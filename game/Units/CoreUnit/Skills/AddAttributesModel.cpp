#include "game/Units/CoreUnit/Skills/AddAttributesModel.h"

#include "engine/base/Owned.h"
#include "game/Units/CoreUnit/Attributes/IUnitAttributesState.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/Skills/AbstractPassiveSkill.h"
#include "game/Units/CoreUnit/State/IUnitState.h"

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
