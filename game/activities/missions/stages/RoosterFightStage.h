#pragma once
#include <string>

#include "engine/base/Subscription.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"

namespace game {

class IRoosterFightService;
class IWeaponInventoryService;
class RoosterObject;

struct RoosterPreset {
    MissionPointId StartPoint;
    std::string RoosterId;

    DESCRIBED(RoosterPreset)
};
struct RoosterFightStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return "Победить вражеского петуха"; }

    MissionPointId CameraPoint;
    MissionPointId ArenaPoint;  // the centre of the ring
    float ArenaRadius = 0;      // m, the ring's
    GameObjectAssetId ArenaPrefabId;
    RoosterPreset PlayerRoosterPreset;
    RoosterPreset EnemyRoosterPreset;

    DESCRIBED(RoosterFightStageConfig)
};

/// The hero watches while his rooster fights.
class RoosterFightStage final : public AbstractMissionStage<RoosterFightStageConfig> {
public:
    RoosterFightStage(const RoosterFightStageConfig& config, const BaseMissionStageServicesContainer& services,
                      IRoosterFightService* roosterFightService, IWeaponInventoryService* weaponInventoryService)
        : AbstractMissionStage(config, services),
          _roosterFightService(*roosterFightService),
          _weaponInventoryService(*weaponInventoryService) {}

protected:
    bool IsStageComplete() const override { return _isEnemyDead; }
    void AddFailConfigs(FailConfigs& configs) override;
    void AddPostPrepareRevertableActions(RevertableActions& actions) override;
    bool BeginsElsewhere() const override { return true; }
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override {}
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    void FreezePlayer();
    void ReleasePlayer();
    RoosterObject* CreateRooster(const RoosterPreset& preset, bool isPlayer);
    void RoosterDead(RoosterObject* rooster);
    Task<> Complete();

    IRoosterFightService& _roosterFightService;
    IWeaponInventoryService& _weaponInventoryService;
    Ref<RoosterObject> _enemyRooster;
    Subscription _enemyDeath;
    bool _isEnemyDead = false;
    bool _isPlayerFrozen = false;
};

}  // namespace game
