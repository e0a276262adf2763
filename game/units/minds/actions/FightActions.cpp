#include "game/units/minds/actions/FightActions.h"

#include "game/units/IUnit.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/minds/WorldStateUtility.h"
#include "game/units/npc/NpcController.h"
#include "game/units/skills/IActiveSkill.h"
#include "game/units/skills/IActiveSkillsManager.h"
#include "game/units/skills/blows/KorvexLikeAttackSkillModel.h"

namespace game {

DESCRIBE_DERIVED(UnarmedAttackActionConfig, BaseActionConfig, AttackSkillModel)

namespace {

using Keys = WorldStateUtility;

}  // namespace

PooledState UnarmedAttackActionConfig::Preconditions() const {
    return WorldState::Instantiate({{Keys::HasEnemy, true}});
}
std::shared_ptr<IAction> UnarmedAttackActionConfig::CreateAction(const AgentActionServices&) const {
    return MakeShared<UnarmedAttackAction>();
}

std::span<const PooledState> UnarmedAttackAction::GetSettings(const ActionStackData& stackData) {
    const WorldState& state = *stackData.currentState;
    return state.Is(Keys::HasEnemy, true) && state.Is(Keys::IsEnemyDead, false) ? SettingsSet() : EmptySettingsSet();
}
const WorldState& UnarmedAttackAction::GetEffects(const ActionStackData& stackData) {
    _effects->Clear();
    if (stackData.goalState->Is(Keys::IsEnemyDead, true)) _effects->Set(Keys::IsEnemyDead, true);
    return *_effects;
}

void UnarmedAttackAction::EnterPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) {
    BaseAction::EnterPlan(agent, settings, dataProvider);
    _enemyController = &Self();
    _attackSkill = _enemyController->Unit()->CombatManager()->ActiveSkills()->Add(*Config().AttackSkillModel);
}
void UnarmedAttackAction::ExitPlan(IAgent*, const WorldState&, AgentRuntimeDataProvider*) {
    if (_enemyController == nullptr) return;
    _enemyController->Unit()->CombatManager()->ActiveSkills()->Remove(*Config().AttackSkillModel);
    _enemyController = nullptr;
    _attackSkill = nullptr;
}

void UnarmedAttackAction::OnStart(const WorldState&) { _attackSkill->Use(ButtonState::None); }

ActionProgressState UnarmedAttackAction::OnRun() {
    switch (_attackSkill->Status()) {
        case SkillStatus::Running:
            return ActionProgressState::Running;
        case SkillStatus::Success:
            return ActionProgressState::Complete;
        case SkillStatus::Inactive:
        case SkillStatus::Failed:
            return ActionProgressState::Fail;
    }
    throw ArgumentOutOfRangeError("A skill is in no known state");
}

void UnarmedAttackAction::StopSkill() {
    if (_attackSkill != nullptr && _attackSkill->Status() == SkillStatus::Running) _attackSkill->Interrupt();
}

}  // namespace game
