#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Format.h"
#include "engine/loop/Cancellation.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/parts/CountedGoal.h"
#include "game/activities/missions/stages/parts/NearestEnemyMark.h"
#include "game/activities/missions/waves/IWaves.h"
#include "game/metagame/core/Contents.h"

namespace game {

class IBeatenEnemies;
class IShelterActivationService;
class IWeaponInventoryService;

struct KillEnemyInWavesStageConfig : AbstractMissionStageConfig, IWaveStageConfig {
    std::string StageName() const override {
        return Format("Ликвидировать {0} цели в области радиусом ({1})м.", TargetDeadEnemies, AreaRadius);
    }

    const StageWaveSetConfig& WaveSet() const override { return Waves; }
    bool IsFirstWaveRepeated() const override { return RepeatFirstWave; }
    int FirstWaveNpcAmount() const;
    int MinAliveEnemyAmount() const;  // the next wave comes when there are fewer

    MissionPointId PlayerStartPoint;  // missing: he isn't moved
    LocalizationId GoalCounterLocalizationId;
    bool ReplaceWeapon = false;  // the player gets only these weapons
    bool KeepHands = false;      // and may also use his fists
    std::vector<WeaponContent> GiveWeapons;
    WeaponId EquipWeapon;
    bool NeedLeaveFromVehicle = false;
    MissionPointId AreaCenter;  // centre of the area in which they use cover
    float AreaRadius = 0;       // m
    int TargetDeadEnemies = 0;
    int MinimalPercentageOfAliveEnemies = 50;  // of the first wave
    bool RepeatFirstWave = false;              // whether the first wave is repeated, too, when all waves start again
    float BeatenStayDown = 0;                  // s in which beaten enemies don't come back if the player tries again;
                                               // 0: all come back
    bool IsFoundByChance = false;              // a marker leads to the enemies only once they have noticed the player
    StageWaveSetConfig Waves;

    DESCRIBED(KillEnemyInWavesStageConfig)
};

/// Enemies come in waves until enough of them have been killed.
class KillEnemyInWavesStage final : public AbstractMissionStage<KillEnemyInWavesStageConfig>, public IWaveObserver {
public:
    KillEnemyInWavesStage(const KillEnemyInWavesStageConfig& config, const BaseMissionStageServicesContainer& services,
                          IShelterActivationService* shelterActivationService,
                          IWaveControllerSetFactory* waveControllerSetFactory,
                          IWaveConfigurationConverter* waveConfigConverter,
                          IWeaponInventoryService* weaponInventoryService, IBeatenEnemies* beatenEnemies);
    void OnHandleEntityEvent(const WaveEntityEvent& entityEvent) override;
    void OnWaveStarted(int) override {}
    void OnCleared() override {}

protected:
    bool IsStageComplete() const override { return _goal.IsReached(); }
    void AddBeforePrepareRevertableActions(RevertableActions& actions) override;
    bool BeginsElsewhere() const override;
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    void PrepareWaves();
    bool CanSpawnNextWave(int activeNpcAmount) const;
    void ShowObjectiveProgress();
    void UpdateDeadEnemyAmount();

    IShelterActivationService& _shelterActivationService;
    IWaveControllerSetFactory& _waveControllerSetFactory;
    IWaveConfigurationConverter& _waveConfigConverter;
    IWeaponInventoryService& _weaponInventoryService;
    IBeatenEnemies& _beatenEnemies;
    const int _beatenBefore;
    CountedGoal _goal;
    std::shared_ptr<ProgressionObjective> _progressionObjective;
    std::vector<int> _shelterZoneAreaIdSet;  // activated for them
    std::shared_ptr<IWaveSetController> _waveSetController;
    std::shared_ptr<IWaveSpawnValidator> _spawnValidator;
    CancellationSource _wavesCancellationTokenSource;
    bool _isPlayerWasDetected = false;
    NearestEnemyMark _mark;
};

}  // namespace game
