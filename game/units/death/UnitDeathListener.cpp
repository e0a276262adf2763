#include "game/units/death/UnitDeathListener.h"

#include "game/units/IUnit.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/skills/IActiveSkill.h"
#include "game/units/stats/IUnitStats.h"

namespace game {

UnitDeathListener::UnitDeathListener(IUnit* unit, IActiveSkill* killingSkill)
    : _unit(unit), _killingSkill(killingSkill) {
    if (killingSkill == nullptr || killingSkill->Status() != SkillStatus::Running) {
        RequestDeath();
    } else {
        killingSkill->SubscribeOnSetStatus({this, &UnitDeathListener::OnSkillStatus});
    }
}

UnitDeathListener::~UnitDeathListener() { Clear(); }

void UnitDeathListener::Clear() {
    if (_killingSkill != nullptr) _killingSkill->UnSubscribeOnSetStatus({this, &UnitDeathListener::OnSkillStatus});
    _killingSkill = nullptr;
    _isRunning = false;
}

void UnitDeathListener::OnSkillStatus(SkillStatus status) {
    if (status == SkillStatus::Failed || status == SkillStatus::Success) RequestDeath();
}

void UnitDeathListener::RequestDeath() {
    Clear();
    LastHitData last = _unit->Stats()->LastHit();
    if (last.damage != nullptr) {
        auto damage = std::make_shared<DamageObject>(*last.damage);
        damage->TemporaryData().Skill = nullptr;
        last.damage = damage;
        _unit->Stats()->SetLastHit(last);
    }
    _unit->DeathHandler()->Death("");
}

}  // namespace game
