#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Format.h"
#include "engine/loop/Cancellation.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/parts/CountedGoal.h"
#include "game/activities/missions/waves/IWaves.h"
#include "game/metagame/core/Contents.h"

namespace game {

class IBeatenEnemies;
class IPlayerRepositioningService;
class IShelterActivationService;
class IWeaponInventoryService;

struct KillEnemyInWavesStageConfig : AbstractMissionStageConfig, IWaveStageConfig {
    std::string StageName() const override {
        return Format("Ликвидировать {0} цели в области радиусом ({1})м.", TargetDeadEnemies, AreaRadius);
    }

    const StageWaveSetConfig& WaveSet() const override { return Waves; }
    bool IsFirstWaveRepeated() const override { return RepeatFirstWave; }
    int FirstWaveNpcAmount() const;
    int MinAliveEnemyAmount() const;  // with fewer, the next wave comes

    MissionPointId PlayerStartPoint;  // missing: he stays where he is
    LocalizationId GoalCounterLocalizationId;
    bool ReplaceWeapon = false;  // he fights with these
    bool KeepHands = false;      // and with his fists
    std::vector<WeaponContent> GiveWeapons;
    WeaponId EquipWeapon;
    bool NeedLeaveFromVehicle = false;
    MissionPointId AreaCenter;  // of the cover that they may use
    float AreaRadius = 0;       // m
    int TargetDeadEnemies = 0;
    int MinimalPercentageOfAliveEnemies = 50;  // of the first wave
    bool RepeatFirstWave = false;              // it comes again, too, when the waves start over
    float BeatenStayDown = 0;                  // s, for whoever has lost and comes back; 0: he begins anew
    StageWaveSetConfig Waves;

    DESCRIBED(KillEnemyInWavesStageConfig)
};

/// Enemies come in waves until enough of them are dead.
class KillEnemyInWavesStage final : public AbstractMissionStage<KillEnemyInWavesStageConfig>, public IWaveObserver {
public:
    KillEnemyInWavesStage(const KillEnemyInWavesStageConfig& config, const BaseMissionStageServicesContainer& services,
                          IShelterActivationService* shelterActivationService,
                          IWaveControllerSetFactory* waveControllerSetFactory,
                          IWaveConfigurationConverter* waveConfigConverter,
                          IWeaponInventoryService* weaponInventoryService,
                          IPlayerRepositioningService* playerRepositioningService, IBeatenEnemies* beatenEnemies);
    void OnHandleEntityEvent(const WaveEntityEvent& entityEvent) override;
    void OnWaveStarted(int) override {}
    void OnCleared() override {}

protected:
    bool IsStageComplete() const override { return _goal.IsReached(); }
    void AddBeforePrepareRevertableActions(RevertableActions& actions) override;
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
    IPlayerRepositioningService& _playerRepositioningService;
    IBeatenEnemies& _beatenEnemies;
    const int _beatenBefore;
    CountedGoal _goal;
    std::shared_ptr<ProgressionObjective> _progressionObjective;
    std::vector<int> _shelterZoneAreaIdSet;  // switched on for them
    std::shared_ptr<IWaveSetController> _waveSetController;
    std::shared_ptr<IWaveSpawnValidator> _spawnValidator;
    CancellationSource _wavesCancellationTokenSource;
    bool _isPlayerWasDetected = false;
};

}  // namespace game
