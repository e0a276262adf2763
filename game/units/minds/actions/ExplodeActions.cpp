#include "game/units/minds/actions/ExplodeActions.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/base/Random.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Transform.h"
#include "game/common/effects/EffectsInvoker.h"
#include "game/units/IUnit.h"
#include "game/units/UnitStorage.h"
#include "game/units/UnitUtils.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/minds/WorldStateUtility.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NavMeshMovement.h"
#include "game/units/npc/NpcController.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE_DERIVED(MoveToEnemyAndExplodeActionConfig, BaseActionConfig, isRun, distanceToTargetToStop, playAnimation,
                 explodeEffect, damageToPlayer, damageToNpc, damageDistance, explodeDelayOnKill, explodeForceFactor,
                 explodeDamageAttributes, maxExplosionTimeReductionOnVisualDespawn)

namespace {
using Keys = WorldStateUtility;
}

PooledState MoveToEnemyAndExplodeActionConfig::Effects() const {
    return WorldState::Instantiate({{Keys::ExplodeNearEnemy, true}});
}
std::shared_ptr<IAction> MoveToEnemyAndExplodeActionConfig::CreateAction(const AgentActionServices& services) const {
    return MakeShared<MoveToEnemyAndExplodeAction>(services.Npcs);
}

void MoveToEnemyAndExplodeAction::SetDataProvider(AgentRuntimeDataProvider* dataProvider) {
    BaseAction::SetDataProvider(dataProvider);
    _npcController = &Self();
}

void MoveToEnemyAndExplodeAction::OnInitialize() {
    IUnit* unit = _npcController->Unit();
    unit->State()->Attributes()->TryApply(UnitAttributesUtility::DisableDeathFlickering);
    _ownDeath = unit->DeathHandler()->OnDead().Subscribe({this, &MoveToEnemyAndExplodeAction::OnDead});
}
void MoveToEnemyAndExplodeAction::OnDispose() {
    _job.Stop();
    _delayedExplosion.Stop();
    _target = nullptr;
    _ownDeath.End();
    if (!_npcController) return;
    _npcController->Unit()->State()->Attributes()->TryRemove(UnitAttributesUtility::DisableDeathFlickering);
    _npcController = nullptr;
}

// ---- running to the enemy

void MoveToEnemyAndExplodeAction::OnStart(const WorldState&) {
    _isExploded = _isInterrupted = false;
    const WorldValue* enemy = Known().Find(Keys::EnemyId);
    _target = enemy == nullptr ? nullptr : UnitStorage::Get(enemy->IValue);
    if (!_target) return RequestInterruption();
    _job = Job();
    _job.Start(*this);
}

Routine MoveToEnemyAndExplodeAction::Job() {
    constexpr float PositionUpdateDelay = 0.2f;  // s
    Vector3 position = _target->Body()->Position();
    float lastUpdate = Clock::Time();
    while (Distance(_npcController->GetTransform().Position(), position) > Config().distanceToTargetToStop) {
        if (_target && Clock::Time() - lastUpdate > PositionUpdateDelay) {
            lastUpdate = Clock::Time();
            position = _target->Body()->Position();
        }
        _npcController->Movement().MoveAndLook(position, position, Config().isRun);
        co_await NextFrame{};
    }
    co_await Seconds{Arm()};
    ExplodeUnit();
}

float MoveToEnemyAndExplodeAction::Arm() {
    _npcController->Movement().StopMovement();
    IUnit* unit = _npcController->Unit();
    return unit->HasAnimator() ? unit->Animator()->SetTrigger(Config().playAnimation) : 0;
}

ActionProgressState MoveToEnemyAndExplodeAction::OnRun() {
    if (_isInterrupted) return ActionProgressState::Interrupted;
    return _job.IsRunning() ? ActionProgressState::Running : ActionProgressState::Complete;
}
void MoveToEnemyAndExplodeAction::OnFinish() {
    _job.Stop();
    if (!_delayedExplosion.IsRunning()) _target = nullptr;  // otherwise, the blast has yet to hurt him
}
void MoveToEnemyAndExplodeAction::RequestInterruption() {
    _isInterrupted = true;
    _job.Stop();
    _npcController->Movement().StopMovement();
}

// ---- exploding

void MoveToEnemyAndExplodeAction::OnDead() {
    if (_isExploded) return;  // killed by its own blast
    _job.Stop();
    // The NPC owns the delayed explosion, so one that has returned to its pool no longer explodes.
    _delayedExplosion = _npcController->StartRoutine(ExplodeUnitWithDelay());
}

Routine MoveToEnemyAndExplodeAction::ExplodeUnitWithDelay() {
    float delay = Config().explodeDelayOnKill;
    if (_npcController->Unit()->State()->Attributes()->Has(UnitAttributesUtility::VisualDespawn)) {
        delay = std::max(0.0f, Arm() - Random::Range(0.0f, Config().maxExplosionTimeReductionOnVisualDespawn));
    }
    co_await Seconds{delay};
    ExplodeUnit();
    RequestInterruption();
    _target = nullptr;
}

void MoveToEnemyAndExplodeAction::ExplodeUnit() {
    _isExploded = true;
    const Ref<IUnit> own = _npcController->Unit();
    if (_target && !_target->State()->InVehicle()) TryHit(_target.Get(), Config().damageToPlayer);
    const auto alive = _npcProvider->AliveEnemies();
    for (IUnit* npc : std::vector<IUnit*>(alive.begin(), alive.end())) {  // a copy, as the dead leave the list
        const bool isInChallenge = npc->State()->Attributes()->Has(UnitAttributesUtility::Challenge);
        if (isInChallenge && own != npc) TryHit(npc, Config().damageToNpc);
    }
    if (!own || !own->HasAnimator()) return;
    own->State()->Attributes()->TryApply(UnitAttributesUtility::Invisible);
    const Transform* hips = own->Animator()->GetBone(HumanBone::Hips);
    if (hips != nullptr) EffectsInvoker::Request(EffectRequest(hips->Position(), Config().explodeEffect));
    UnitUtils::Kill(own.Get());
}

void MoveToEnemyAndExplodeAction::TryHit(IUnit* target, float damage) const {
    IUnit* own = _npcController->Unit();
    if (Distance(own->Body()->Position(), target->Body()->Position()) >= Config().damageDistance) return;
    if (target->HasAnimator()) {
        target->Animator()->Ragdoll()->Activate();
        target->Animator()->Ragdoll()->TakeImpact(UnitUtils::DirectionTo(own, target) * Config().explodeForceFactor);
    }
    UnitUtils::TakeDamage(target, damage, Config().explodeDamageAttributes);
}

}  // namespace game
