#pragma once
#include "engine/base/Ref.h"
#include "game/units/skills/ISkillTaskManager.h"
#include "game/units/skills/SkillStatus.h"

namespace game {

struct ActiveSkillModel;
class IActiveSkillsManager;
class IUnit;

class AbstractSkillTaskManager : public Lifetime, public ISkillTaskManager {
public:
    void Initialize() override {}
    void HandleEvent(std::string_view, ButtonState) override {}
    /// The skill that this family would start now; nullptr: none.
    virtual IActiveSkill* GetPreparedSkill(std::string_view familyName) = 0;

protected:
    AbstractSkillTaskManager(IUnit* unit, IActiveSkillsManager* skillsManager)
        : Unit(unit), SkillsManager(skillsManager) {}
    IUnit* const Unit;
    IActiveSkillsManager* const SkillsManager;
};

/// NPCs don't use input; their own code starts the skills.
class EnemySkillTaskManager final : public AbstractSkillTaskManager {
public:
    EnemySkillTaskManager(IUnit* unit, IActiveSkillsManager* skillsManager)
        : AbstractSkillTaskManager(unit, skillsManager) {}
    IActiveSkill* GetPreparedSkill(std::string_view familyName) override;
    void SetUsageSequence(const ActiveSkillsUsageSequence*) override {}
    SkillResponseType StartSkill(IActiveSkill* skill, ButtonState buttonState, const SkillArguments* args) override;
};

/// Decides what a button does: start a skill, continue the running one, queue the next, or interrupt it.
class PlayerSkillTaskManager final : public AbstractSkillTaskManager {
public:
    PlayerSkillTaskManager(IUnit* unit, IActiveSkillsManager* skillsManager)
        : AbstractSkillTaskManager(unit, skillsManager) {}
    IActiveSkill* GetPreparedSkill(std::string_view familyName) override;
    void SetUsageSequence(const ActiveSkillsUsageSequence* usageSequence) override { _usageSequence = usageSequence; }
    void HandleEvent(std::string_view familyName, ButtonState state) override;
    SkillResponseType StartSkill(IActiveSkill* skill, ButtonState buttonState,
                                 const SkillArguments* args = nullptr) override;

private:
    bool CanStartFamily(std::string_view familyName) const;
    void TryStart(std::string_view familyName, ButtonState buttonState);
    bool TryContinue(std::string_view familyName, ButtonState buttonState, IActiveSkill* running);
    bool TrySelectNextSkill(std::string_view familyName, const IActiveSkill* running, ButtonState buttonState);
    bool TryInterrupt(std::string_view familyName, IActiveSkill* running, ButtonState buttonState);
    IActiveSkill* FindAvailable(std::span<const ActiveSkillModel* const> models, std::string_view familyName,
                                ButtonState buttonState) const;
    void Follow(IActiveSkill* skill);
    void Unfollow();
    void SetStatus(SkillStatus status);

    const ActiveSkillsUsageSequence* _usageSequence = nullptr;
    Ref<IActiveSkill> _runningSkill;  // the one whose end it is waiting for
    Ref<IActiveSkill> _nextSkill;     // starts if that one succeeds
};

}  // namespace game
