#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/Subscription.h"
#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/AbstractChallengeStage.h"
#include "game/activities/missions/stages/parts/EnemyWithMissionPoint.h"
#include "game/metagame/core/Contents.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/world/points/PointsOfInterest.h"

namespace game {

class IUnitFactory;
class IWeaponInventoryService;

struct DanceChaosStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return Format("Устрой танцевальный хаос за {0} секунд", Duration); }

    LocalizationId DescriptionLocalizationId;
    MissionPointId PlayerStartPoint;
    GameObjectAssetId CutsceneObjectID;  // missing: none
    int StartStageDelay = 0;             // s of countdown
    int Duration = 0;                    // s
    std::vector<WeaponContent> GiveWeapons;
    WeaponId EquipWeapon;
    std::vector<EnemyWithMissionPoint> Enemies;
    std::vector<UnitAttribute> AttributesToAdd;
    AnimatorTriggerInfo PlayerPostCompletionDanceAnimatorTriggerInfo;
    std::string SoundTheme;
    float PostCompletionDelay = 0;  // s in which the player also dances
    MissionPointId CarParkingPoint;

    DESCRIBED(DanceChaosStageConfig)
};

/// The player has to make everybody dance before the time is up. It can't be won if someone dies before dancing.
class DanceChaosStage final : public AbstractChallengeStage<DanceChaosStageConfig> {
public:
    DanceChaosStage(const DanceChaosStageConfig& config, const BaseMissionStageServicesContainer& services,
                    IUnitFactory* unitFactory, IWeaponInventoryService* weaponInventoryService);
    float RemainingTime() const;  // s

protected:
    bool IsStageComplete() const override { return _isStageComplete; }
    void AddFailConfigs(FailConfigs& configs) override;
    void AddBeforePrepareRevertableActions(RevertableActions& actions) override;
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    struct Dancer {
        Ref<IUnit> Unit;
        std::unique_ptr<UnitWorldSpritePointOfInterest> Mood;  // above its head while it is alive
        Subscription Dance, Death;
        bool HasDanced = false;
    };

    std::string ProgressText(float progress) const;
    void ShowMood(Dancer& dancer, IndicatorType indicator);
    void SpawnUnit(const EnemyWithMissionPoint& enemy);
    void DanceAttributeChanged(bool isDancing, IUnit* unit);
    void OnUnitDeath(IUnit* unit);
    void ForgetDancer(Dancer& dancer);
    Routine TimerLoop();
    Routine PostCompleteLoop();
    void LetPlayerDance(bool isDancing);
    void CleanUp(bool isSeen);

    IUnitFactory& _unitFactory;
    IWeaponInventoryService& _weaponInventoryService;
    BaseNpcBlueprint _npcBlueprint;
    std::shared_ptr<ProgressionObjective> _progressionObjective;
    Routine _timerLoop, _postCompleteRoutine;
    float _stageCompletionTime = 0;  // game time
    bool _isStageComplete = false;
    bool _isPostCompleting = false;  // the time doesn't matter any more
    bool _isPlayerDancing = false;
    int _dancingUnitCount = 0;
    std::vector<Dancer> _enemies;
};

}  // namespace game
