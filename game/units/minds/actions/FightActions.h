#pragma once
#include <optional>

#include "engine/base/Ref.h"
#include "game/units/minds/actions/NpcAction.h"
#include "game/units/minds/configurations/BaseActionConfig.h"

namespace game {

class IActiveSkill;
class IUnit;
class NpcController;
struct KorvexLikeAttackSkillModel;

struct UnarmedAttackActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    const KorvexLikeAttackSkillModel* AttackSkillModel = nullptr;

    DESCRIBED(UnarmedAttackActionConfig)
};
/// Runs to its enemy, even round corners, and strikes. It has the skill for as long as the plan lasts. Officers don't
/// beat cars: they drag the driver out as soon as the car has stopped. So do the hero's enemies, if they can get at the
/// door.
class UnarmedAttackAction final : public BaseAction<UnarmedAttackActionConfig, NpcAction> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;
    const WorldState& GetEffects(const ActionStackData& stackData) override;
    void EnterPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) override;
    void ExitPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) override;
    void InterruptPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) override {
        ExitPlan(agent, settings, dataProvider);
    }
    void RequestInterruption() override { OnFinish(); }

private:
    enum class Phase { RunsUp, Strikes, DragsOut };

    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;
    ActionProgressState RunUp();
    ActionProgressState Strike();
    bool DragsOut(const IUnit& driver) const;
    ActionProgressState DragOut();
    ActionProgressState OrderOut();
    void StartStriking();
    void StopSkill();
    void StopRunning();
    bool IsFartherThan(float distance) const;
    bool GetsNoNearer();
    bool IsWalledOff() const;
    Vector3 PlaceNearEnemy();
    bool GetsNowhere();
    void CallHimDown();

    NpcController* _enemyController = nullptr;
    IActiveSkill* _attackSkill = nullptr;
    Ref<IUnit> _enemy;
    Phase _phase = Phase::Strikes;
    float _runsUpTo = 0;               // m
    float _goesRoundUntil = 0;         // game time; until then it tries to get round an obstacle
    std::optional<Vector3> _endOfWay;  // nearest place to an enemy out of reach
    float _nextLookForWay = 0;         // game time
    float _nextGesture = 0;            // game time
    Vector3 _stoodAt{0};
    float _standsSince = 0;   // game time
    float _lastDistance = 0;  // m to the enemy …
    float _checkTime = 0;     // … and the game time of the next check
    float _atDoorSince = 0;   // game time
};

}  // namespace game
