/*
 * Holds a unit's passive skills, with one list that owns them and another that is handed out and
 * looped over. Initialize starts the skills, and Tick has to be called regularly afterwards so
 * that they advance and can end.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/base/Lifetime.h"
#include "game/units/skills/IPassiveSkillsManager.h"

namespace engine {
class IObjectResolver;
}

namespace game {

class IUnit;

/// A unit's passive skills. Skills added before it is initialised only start then.
class PassiveSkillsManager final : public Lifetime, public IPassiveSkillsManager {
public:
    PassiveSkillsManager(IUnit* unit, IObjectResolver* objectResolver) : _unit(unit), _objectResolver(objectResolver) {}

    Event<IPassiveSkill*>& OnActivated() override { return _onActivated; }
    Event<IPassiveSkill*>& OnDeactivated() override { return _onDeactivated; }
    // A view of the list itself, so it can become invalid when a skill is added or the manager is
    // reset.
    std::span<IPassiveSkill* const> Skills() const override { return _skills; }
    void Add(const PassiveSkillModel& model) override;
    void Remove(const PassiveSkillModel& model) override;
    void Refresh() override;
    void Tick(float step) override;
    void Initialize() override;
    void Reset() override;  // removes them all

private:
    // Also finds disabled skills; nullptr if there is none with the model's key.
    IPassiveSkill* Find(const PassiveSkillModel& model) const;
    void Activate(IPassiveSkill* skill);

    IUnit* _unit;
    IObjectResolver* _objectResolver;
    std::vector<std::shared_ptr<IPassiveSkill>> _owned;
    // The same skills in the same order as _owned, which keeps them alive.
    std::vector<IPassiveSkill*> _skills;
    Event<IPassiveSkill*> _onActivated, _onDeactivated;
    // Stays true after Reset, so skills added later start at once.
    bool _initialized = false;
};

}  // namespace game
