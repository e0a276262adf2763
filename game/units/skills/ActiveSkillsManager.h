#pragma once
#include <memory>
#include <vector>

#include "engine/base/Lifetime.h"
#include "game/units/skills/IActiveSkillsManager.h"
#include "game/units/skills/SkillStatus.h"

namespace engine {
class IObjectResolver;
}

namespace game {

class IUnit;

/// A unit's active skills. None is ever deleted: a removed one is only switched off, and kept behind the others.
class ActiveSkillsManager final : public Lifetime, public IActiveSkillsManager {
public:
    ActiveSkillsManager(IUnit* unit, IObjectResolver* objectResolver) : _unit(unit), _objectResolver(objectResolver) {}

    Event<IActiveSkill*>& OnAddSkill() override { return _onAddSkill; }
    Event<IActiveSkill*>& OnRemoveSkill() override { return _onRemoveSkill; }
    std::span<IActiveSkill* const> AllSkills() const override { return _allSkills; }
    IActiveSkill* RunningSkill() const override;
    bool HasRunningSkill() const override { return RunningSkill() != nullptr; }
    int ActiveSkillsAmount() const override { return _activeSkillsAmount; }
    IActiveSkill* Get(const ActiveSkillModel& model) const override;
    IActiveSkill* Get(std::string_view typeName) const override;
    IActiveSkill* Add(const ActiveSkillModel& model) override;
    void Remove(const ActiveSkillModel& model) override;
    IActiveSkill* Use(const ActiveSkillModel& model) override;  // throws if the unit doesn't have it
    void InterruptAll() override;
    void Initialize() override {}
    void Reset() override { InterruptAll(); }

private:
    void PushSkillUp(IActiveSkill* skill);
    void PushSkillDown(IActiveSkill* skill);
    void OnSetStatus(SkillStatus status);

    IUnit* _unit;
    IObjectResolver* _objectResolver;
    std::vector<std::shared_ptr<IActiveSkill>> _owned;
    std::vector<IActiveSkill*> _allSkills;
    Event<IActiveSkill*> _onAddSkill, _onRemoveSkill;
    int _activeSkillsAmount = 0;
};

}  // namespace game
