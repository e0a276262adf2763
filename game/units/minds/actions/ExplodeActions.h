#pragma once
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/loop/Routine.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/attributes/DamageAttribute.h"
#include "game/units/minds/actions/NpcAction.h"
#include "game/units/minds/configurations/BaseActionConfig.h"

namespace game {

class IUnit;

struct MoveToEnemyAndExplodeActionConfig : BaseActionConfig {
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    bool isRun = false;
    float distanceToTargetToStop = 0;   // m
    AnimatorTriggerInfo playAnimation;  // before the explosion
    std::string explodeEffect;
    float damageToPlayer = 0;
    float damageToNpc = 0;         // if they take part in a challenge
    float damageDistance = 0;      // m
    float explodeDelayOnKill = 0;  // s
    float explodeForceFactor = 0;  // N s on each limb of anyone hit
    std::vector<DamageAttribute> explodeDamageAttributes;
    float maxExplosionTimeReductionOnVisualDespawn = 0;  // s

    DESCRIBED(MoveToEnemyAndExplodeActionConfig)
};
/// Runs up to its enemy and blows itself up. If killed on the way, it explodes slightly later.
class MoveToEnemyAndExplodeAction final : public BaseAction<MoveToEnemyAndExplodeActionConfig, NpcAction> {
public:
    explicit MoveToEnemyAndExplodeAction(INpcProvider* npcProvider) : _npcProvider(npcProvider) {}
    void SetDataProvider(AgentRuntimeDataProvider* dataProvider) override;
    void RequestInterruption() override;
    IUnit* Target() const { return _target.Get(); }

private:
    void OnInitialize() override;
    void OnDispose() override;
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;
    Routine Job();
    void OnDead();
    Routine ExplodeUnitWithDelay();
    float Arm();  // how long that takes
    void ExplodeUnit();
    void TryHit(IUnit* target, float damage) const;

    INpcProvider* _npcProvider;
    Ref<NpcController> _npcController;
    Ref<IUnit> _target;
    Routine _job, _delayedExplosion;
    Subscription _ownDeath;
    bool _isExploded = false;
};

}  // namespace game
