/*
 * Spawns a stage's enemies, opens the cover around them and counts their deaths. PrepareFightAsync
 * switches on the shelter zones, spawns the enemies and registers the goal; ActivateEnemies then
 * works on those spawned, and ClearFight takes back what is left. Each death arrives twice: OnDead
 * moves the displayed count, OnDeathFinished the one that completes the stage. These steps share
 * the enemy list, which a unit leaves when its death is finished or the fight is cleared.
 */
#pragma once
#include <vector>

#include "engine/loop/Waits.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/parts/CountedGoal.h"
#include "game/activities/missions/stages/parts/StageEnemies.h"
#include "game/units/IUnit.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/NpcInitializeActions.h"
#include "game/units/shelters/ShelterZoneAreaSet.h"
#include "game/units/state/IUnitState.h"

namespace game {

/// The base of stages with enemies holding part of the city: they can use its cover, and all must be killed. The
/// configuration lists them in NpcConfigList, and their counter's text in GoalCounterLocalizationId.
template <class TConfig> class AbstractAreaFightStage : public AbstractMissionStage<TConfig> {
protected:
    using Base = AbstractMissionStage<TConfig>;

    AbstractAreaFightStage(const TConfig& config, const BaseMissionStageServicesContainer& services,
                           IUnitFactory* unitFactory, IShelterProvider* shelterProvider)
        : Base(config, services),
          _unitFactory(*unitFactory),
          _shelterProvider(*shelterProvider),
          _goal(config.MainGoalLocalizationId, config.GoalCounterLocalizationId,
                static_cast<int>(config.NpcConfigList.size())) {
        // Creates NpcBlueprint and SetPatrolPoints, which PrepareFightAsync dereferences for every
        // enemy.
        this->InitializeEnemyBlueprint();
    }
    bool IsStageComplete() const override { return _goal.IsReached(); }

    Task<> PrepareFightAsync(Vector3 areaCenter, float areaRadius, CancellationToken cancellationToken) {
        const std::vector<Ref<IShelterZoneAreaSet>> zones =
            co_await GlobalShelterZoneSetStorage::GetZonesInArea(areaCenter, areaRadius);
        for (const Ref<IShelterZoneAreaSet>& zone : zones) {
            // An empty reference is passed over, and only the ids of zones that were added are
            // noted, so ClearFight removes just those.
            if (!zone) continue;
            _shelterZoneAreaIdSet.push_back(zone->Id());
            _shelterProvider.Add(zone.Get());
        }
        SpawnPacing pacing;
        for (const NpcSpawnConfig& npc : this->Config.NpcConfigList) {
            IUnit* unit = Base::SpawnNpc(*this->NpcBlueprint, *this->SetPatrolPoints, npc, _unitFactory,
                                         this->PositionsProvider->Get(npc.SpawnPoint));
            unit->DeathHandler()->OnDead().Add({this, &AbstractAreaFightStage::UnitFell});
            unit->DeathHandler()->OnDeathFinished().Add({this, &AbstractAreaFightStage::UnitDead});
            // Listed before the next wait: if that is cancelled, ClearFight still finds the
            // enemies spawned so far.
            _enemies.emplace_back(unit);
            if (pacing.IsFrameFull()) co_await NextFrame{cancellationToken};
        }
        this->RegisterObjective(_goal.Objective());
    }
    void ActivateEnemies() {
        for (const Ref<IUnit>& enemy : _enemies) {
            if (enemy) StageEnemies::Activate(enemy.Get());
        }
    }
    std::vector<IUnit*> LivingEnemies() const {
        std::vector<IUnit*> living;
        // A fallen enemy stays in the list until his body is gone, so being listed isn't enough.
        for (const Ref<IUnit>& enemy : _enemies) {
            if (enemy && !enemy->State()->IsDead()) living.push_back(enemy.Get());
        }
        return living;
    }
    void ClearFight() {
        for (const Ref<IUnit>& enemy : _enemies) {
            if (enemy) Return(enemy.Get());
        }
        // With both lists emptied, a second call does nothing.
        _enemies.clear();
        for (int zone : _shelterZoneAreaIdSet) _shelterProvider.Remove(zone);
        _shelterZoneAreaIdSet.clear();
    }

private:
    /// The player sees him as killed at once, though the stage waits until the body is gone.
    void UnitFell() { _goal.ShowDone(++_fallen); }
    void UnitDead(IUnit* unit) {
        // A unit that is no longer listed has already been returned, and must be neither returned
        // nor counted again.
        if (std::erase(_enemies, unit) == 0) return;
        Return(unit);
        _goal.SetDone(_goal.Done() + 1);
        this->FireSubStageCompleteAnalytic(_goal.Done(), SubStageUtility::KillEnemy, {});
    }
    void Return(IUnit* unit) {
        // Both handlers are removed before the unit goes back to the factory, so a later death of
        // the same unit can't count for this stage.
        unit->DeathHandler()->OnDead().Remove({this, &AbstractAreaFightStage::UnitFell});
        unit->DeathHandler()->OnDeathFinished().Remove({this, &AbstractAreaFightStage::UnitDead});
        _unitFactory.Return(unit);
    }

    IUnitFactory& _unitFactory;
    IShelterProvider& _shelterProvider;
    std::vector<Ref<IUnit>> _enemies;  // those still alive
    CountedGoal _goal;
    // Runs ahead of the goal's own count: with two enemies down and one body gone, it is 2 while
    // Done is 1.
    int _fallen = 0;
    std::vector<int> _shelterZoneAreaIdSet;  // switched on for the enemies
};

}  // namespace game
