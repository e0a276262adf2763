#pragma once
#include "engine/base/Ref.h"
#include "game/units/skills/SkillStatus.h"

namespace game {

class IActiveSkill;
class IUnit;

/// A death that waits until the skill that dealt the fatal blow has ended.
class UnitDeathListener final : public Lifetime {
public:
    /// If no skill is running, the unit dies at once.
    UnitDeathListener(IUnit* unit, IActiveSkill* killingSkill);
    ~UnitDeathListener();
    bool IsRunning() const { return _isRunning; }
    void Clear();  // the unit lives on

private:
    void OnSkillStatus(SkillStatus status);
    void RequestDeath();

    bool _isRunning = true;
    Ref<IUnit> _unit;
    Ref<IActiveSkill> _killingSkill;
};

}  // namespace game
