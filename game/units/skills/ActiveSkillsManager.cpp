#include "game/units/skills/ActiveSkillsManager.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "game/units/skills/ActiveSkillModel.h"
#include "game/units/skills/IActiveSkill.h"

namespace game {

IActiveSkill* ActiveSkillsManager::RunningSkill() const {
    for (IActiveSkill* skill : _allSkills) {
        if (skill->Status() == SkillStatus::Running) return skill;
    }
    return nullptr;
}

IActiveSkill* ActiveSkillsManager::Get(const ActiveSkillModel& model) const {
    const std::string& key = model.SkillKey();
    for (IActiveSkill* skill : _allSkills) {
        if (skill->Key() == key) return skill;
    }
    return nullptr;
}

IActiveSkill* ActiveSkillsManager::Get(std::string_view typeName) const {
    for (IActiveSkill* skill : _allSkills) {
        if (skill->TypeName() == typeName) return skill;
    }
    return nullptr;
}

IActiveSkill* ActiveSkillsManager::Add(const ActiveSkillModel& model) {
    IActiveSkill* skill = Get(model);
    if (skill == nullptr) {
        _owned.push_back(model.CreateSkill(_unit, *_objectResolver));
        skill = _owned.back().get();
        _allSkills.push_back(skill);
        skill->SubscribeOnSetStatus({this, &ActiveSkillsManager::OnSetStatus});
    }
    if (!skill->IsEnabled()) {
        skill->SetIsEnabled(true);
        _onAddSkill(skill);
    }
    PushSkillUp(skill);
    return skill;
}

void ActiveSkillsManager::Remove(const ActiveSkillModel& model) {
    IActiveSkill* skill = Get(model);
    if (skill == nullptr) return;
    if (skill->Status() == SkillStatus::Running) skill->Interrupt();
    skill->SetIsEnabled(false);
    PushSkillDown(skill);
    _onRemoveSkill(skill);
}

void ActiveSkillsManager::PushSkillUp(IActiveSkill* skill) {
    auto at = std::find(_allSkills.begin(), _allSkills.end(), skill);
    for (; at != _allSkills.begin() && !(*(at - 1))->IsEnabled(); --at) std::iter_swap(at, at - 1);
}
void ActiveSkillsManager::PushSkillDown(IActiveSkill* skill) {
    auto at = std::find(_allSkills.begin(), _allSkills.end(), skill);
    for (; at + 1 != _allSkills.end() && (*(at + 1))->IsEnabled(); ++at) std::iter_swap(at, at + 1);
}

IActiveSkill* ActiveSkillsManager::Use(const ActiveSkillModel& model) {
    IActiveSkill* skill = Get(model);
    if (skill == nullptr) throw InvalidOperationError("The unit has no skill " + model.SkillKey());
    skill->Use(ButtonState::None);
    return skill;
}

void ActiveSkillsManager::InterruptAll() {
    if (IActiveSkill* running = RunningSkill()) running->Interrupt();
}

void ActiveSkillsManager::OnSetStatus(SkillStatus status) {
    if (status == SkillStatus::Running) ++_activeSkillsAmount;
    if (status == SkillStatus::Failed || status == SkillStatus::Success) --_activeSkillsAmount;
}

}  // namespace game
