/*
 * Keeps one skill per key and switches it on and off. Add creates a skill the first time and
 * reuses it later, Remove only turns it off, and Tick disables the ones that have ended by
 * themselves. Listeners hear of every activation, and of skills that end through Remove or Tick,
 * but not through Reset.
 */
#include "game/units/skills/PassiveSkillsManager.h"

#include <utility>

#include "game/units/skills/IPassiveSkill.h"
#include "game/units/skills/PassiveSkillModel.h"

namespace game {

// Skills can add and remove others while being switched on or off, so loops here use indices.

IPassiveSkill* PassiveSkillsManager::Find(const PassiveSkillModel& model) const {
    // Compares keys, not models, so another model object with the same key finds the same skill.
    const std::string& key = model.SkillKey();
    for (IPassiveSkill* skill : _skills) {
        if (skill->Key() == key) return skill;
    }
    return nullptr;
}

void PassiveSkillsManager::Activate(IPassiveSkill* skill) {
    skill->Activate();
    _onActivated(skill);
}

void PassiveSkillsManager::Initialize() {
    // A second call does nothing, so the skills aren't all activated again.
    if (std::exchange(_initialized, true)) return;
    for (std::size_t i = 0; i < _skills.size(); ++i) Activate(_skills[i]);
}

void PassiveSkillsManager::Add(const PassiveSkillModel& model) {
    IPassiveSkill* skill = Find(model);
    if (skill == nullptr) {
        _owned.push_back(model.CreateSkill(_unit, *_objectResolver));
        skill = _owned.back().get();
        _skills.push_back(skill);
    }
    // Needed for a skill that was found, since Remove or Tick may have disabled it.
    skill->SetIsEnabled(true);
    if (_initialized) Activate(skill);
}

void PassiveSkillsManager::Remove(const PassiveSkillModel& model) {
    IPassiveSkill* skill = Find(model);
    if (skill == nullptr) return;
    if (skill->IsActive()) {
        skill->Deactivate();
        _onDeactivated(skill);
    }
    // The skill stays in the list for a later Add. While disabled, it is passed over by Refresh.
    skill->SetIsEnabled(false);
}

void PassiveSkillsManager::Refresh() {
    for (std::size_t i = 0; i < _skills.size(); ++i) {
        if (_skills[i]->IsEnabled()) Activate(_skills[i]);
    }
}

void PassiveSkillsManager::Reset() {
    const auto owned = std::exchange(_owned, {});  // keeps them alive until all are off
    // Both lists are already empty here, so a skill that looks for another one while being
    // switched off finds none.
    for (IPassiveSkill* skill : std::exchange(_skills, {})) {
        if (skill->IsActive()) skill->Deactivate();
    }
}

void PassiveSkillsManager::Tick(float step) {
    for (std::size_t i = 0; i < _skills.size(); ++i) _skills[i]->Tick(step);
    for (std::size_t i = _skills.size(); i-- > 0;) {
        // A listener may have shortened the list meanwhile, for example through Reset.
        if (i >= _skills.size()) continue;
        IPassiveSkill* skill = _skills[i];
        // Enabled but inactive means that the skill ended by itself, for example during the loop
        // above.
        if (!skill->IsEnabled() || skill->IsActive()) continue;
        skill->SetIsEnabled(false);
        _onDeactivated(skill);
    }
}

}  // namespace game
