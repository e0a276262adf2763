#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/AbstractChallengeStage.h"
#include "game/activities/missions/stages/parts/EnemyWithMissionPoint.h"
#include "game/metagame/core/Contents.h"
#include "game/units/factory/BaseNpcBlueprint.h"

namespace game {

class IGameFeaturesConfiguration;
class IUnitFactory;
class IWeaponInventoryService;

struct SurviveSpawnDelay {
    float EnemyAlive = 0;  // applies while at least this many enemies are alive
    float SpawnDelay = 0;  // s

    DESCRIBED(SurviveSpawnDelay)
};
struct SurviveSpawnDelayStrategy {
    /// Seconds until the next enemy: uses the entry with the highest EnemyAlive reached, or else the first one.
    float GetSpawnDelay(int enemyAlive) const;

    std::vector<SurviveSpawnDelay> SpawnDelays;

    DESCRIBED(SurviveSpawnDelayStrategy)
};
enum class SurviveWaveStrategy { Random, Linear };
DESCRIBE_ENUM(SurviveWaveStrategy, Random, Linear)
struct SurviveWave {
    float WaveDelay = 0;                                                                // s before its first enemy
    game::SurviveWaveStrategy SurviveWaveStrategy = game::SurviveWaveStrategy::Random;  // how its enemies are ordered
    std::vector<EnemyWithMissionPoint> Enemies;

    DESCRIBED(SurviveWave)
};
struct SurviveStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return "Выжить в течении N секунд"; }

    static std::vector<int> GetWaveEnemyIndices(const SurviveWave& wave);

    MissionPointId PlayerStartPoint;
    LocalizationId GoalCounterLocalizationId;
    std::vector<WeaponContent> GiveWeapons;
    WeaponId EquipWeapon;
    SurviveSpawnDelayStrategy SpawnDelayStrategy;
    int MaxAliveEnemyCount = 0;
    std::vector<SurviveWave> Waves;  // repeated until time is up
    std::vector<UnitAttribute> AttributesToAdd;
    float PostCompletionDelay = 0;       // s between the end of the time and the end of the stage
    GameObjectAssetId CutsceneObjectID;  // missing, or without a position: no cutscene
    MissionPointId CutsceneObjectPositionId;
    LocalizationId DescriptionLocalizationId;
    int StartStageDelay = 0;  // s of countdown
    std::string SoundTheme;
    LocalizationId ReturnLocalizationId;  // tells players beyond WarningDistance to come back
    float WarningDistance = 0;            // m from PlayerStartPoint
    float FailDistance = 0;               // m; farther away, the stage is lost. 0: no limit

    DESCRIBED(SurviveStageConfig)
};

/// Enemies keep coming. The player wins if he is alive when time is up.
class SurviveStage final : public AbstractChallengeStage<SurviveStageConfig> {
public:
    SurviveStage(const SurviveStageConfig& config, const BaseMissionStageServicesContainer& services,
                 IUnitFactory* unitFactory, IWeaponInventoryService* weaponInventoryService,
                 IGameFeaturesConfiguration* gameFeaturesConfiguration);
    float RemainingTime() const;  // s; negative after the end
    int EnemyAlive() const { return static_cast<int>(_enemies.size()); }

protected:
    bool IsStageComplete() const override { return RemainingTime() + Config.PostCompletionDelay <= 0; }
    void AddFailConfigs(FailConfigs& configs) override;
    void AddBeforePrepareRevertableActions(RevertableActions& actions) override;
    void AddPostPrepareRevertableActions(RevertableActions& actions) override;
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    Task<> ShowCutscene(CancellationToken cancellationToken);
    void ShowPlayer(bool isShown);
    std::string ProgressText(float progress) const;
    bool IsPlayerBeyond(float distance) const;  // from the start
    Routine TimerLoop();
    Routine StageLoop();
    Routine PlayWave(const SurviveWave* wave);
    Routine EndWithTime();
    void SpawnEnemy(const EnemyWithMissionPoint& enemy);
    void EnemyDead(IUnit* unit);
    void StopLoops();

    IUnitFactory& _unitFactory;
    IWeaponInventoryService& _weaponInventoryService;
    int _duration;                   // s
    float _stageCompletionTime = 0;  // game time
    Routine _timerLoop, _stageLoop, _postCompletionTimer;
    std::shared_ptr<ProgressionObjective> _remainingTimeProgressionObjective;
    std::shared_ptr<ProgressionObjective> _returnProgressionObjective;  // shown instead if the player is too far away
    std::vector<Ref<IUnit>> _enemies;
    int _deadEnemiesAmount = 0;
    BaseNpcBlueprint _npcBlueprint;
};

}  // namespace game
