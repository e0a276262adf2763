#pragma once
#include "game/units/minds/actions/NpcAction.h"
#include "game/units/minds/configurations/BaseActionConfig.h"

namespace game {

class IActiveSkill;
class NpcController;
struct KorvexLikeAttackSkillModel;

struct UnarmedAttackActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    const KorvexLikeAttackSkillModel* AttackSkillModel = nullptr;

    DESCRIBED(UnarmedAttackActionConfig)
};
/// Goes up to its enemy and strikes. It has the skill as long as the plan lasts.
class UnarmedAttackAction final : public BaseAction<UnarmedAttackActionConfig, NpcAction> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;
    const WorldState& GetEffects(const ActionStackData& stackData) override;
    void EnterPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) override;
    void ExitPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) override;
    void InterruptPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) override {
        ExitPlan(agent, settings, dataProvider);
    }
    void RequestInterruption() override { StopSkill(); }

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override { StopSkill(); }
    void StopSkill();

    NpcController* _enemyController = nullptr;
    IActiveSkill* _attackSkill = nullptr;
};

}  // namespace game
