#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/AbstractChallengeStage.h"
#include "game/metagame/core/Contents.h"

namespace game {

class IWeaponInventoryService;
class ShootingRangeReworkedController;

struct ShootingRangeReworkedStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return "Поразить как можно больше целей в течении N секунд"; }

    LocalizationId DescriptionLocalizationId;
    GameObjectAssetId CutsceneObjectID;
    MissionPointId CutsceneObjectPositionId;
    SceneId ChallengeSceneId;
    MissionPointId StartGameTeleportPoint;  // his place at the range
    MissionPointId EndGameTeleportPoint;    // in the city
    std::vector<WeaponContent> GiveWeapons;
    WeaponId EquipWeapon;
    bool DisableNegativeScore = false;
    std::vector<int> Tirs;               // points needed for each star in the result, ascending
    int AllEnemiesKilledExtraScore = 0;  // for having hit every target
    float StartStageDelay = 0;           // s of countdown
    float PostStageDelay = 0;            // s before the result
    float MissionDuration = 0;           // s

    DESCRIBED(ShootingRangeReworkedStageConfig)
};

/// The player has to score as many points as possible before time is up. Any score above 0 completes the stage.
class ShootingRangeReworkedStage final : public AbstractChallengeStage<ShootingRangeReworkedStageConfig> {
public:
    ShootingRangeReworkedStage(const ShootingRangeReworkedStageConfig& config,
                               const BaseMissionStageServicesContainer& services,
                               IWeaponInventoryService* weaponInventoryService)
        : AbstractChallengeStage(config, services), _weaponInventoryService(*weaponInventoryService) {}
    StageExtraInfo ExtraFailInfo() const override { return ExtraCompleteInfo(); }
    StageExtraInfo ExtraCompleteInfo() const override;
    float RemainingTime() const;  // s

protected:
    bool IsStageComplete() const override { return _isOver && _totalScore > 0; }
    void AddFailConfigs(FailConfigs& configs) override;
    void AddPostPrepareRevertableActions(RevertableActions& actions) override;
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    void PrepareObjective();
    std::string ProgressText(float progress) const;
    Task<> ShowCutscene(CancellationToken cancellationToken);
    void MovePlayer(const MissionPointId& point) const;
    void SubscribeToEvents();
    Routine StageLoop();
    Routine EndStage();
    void HandleScore(int score);
    void OnAllEnemiesKilled();
    void HandleShoot() { ++_totalShoots; }
    Task<> LeaveRange();

    IWeaponInventoryService& _weaponInventoryService;
    Routine _timerLoop, _endStageRoutine;
    Subscriptions _events;           // from the range, while he is shooting
    float _stageCompletionTime = 0;  // game time
    std::shared_ptr<ProgressionObjective> _remainingTimeProgressionObjective;
    std::shared_ptr<CounterObjective> _counterObjective;
    Ref<ShootingRangeReworkedController> _shootingRangeController;
    bool _isRangeLoaded = false;
    bool _isOver = false;  // the player has also seen the result
    bool _allEnemiesKilled = false;
    int _totalScore = 0, _civilianKills = 0, _totalKills = 0, _totalShoots = 0;
};

}  // namespace game
