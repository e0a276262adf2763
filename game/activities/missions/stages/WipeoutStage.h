/*
 * Declares a timed obstacle-course stage: its settings, and the state that its routines and event
 * handlers share. Preparing, entering, leaving and destroying the stage come in as overrides of
 * the base class, while falls, checkpoints, the finish and deaths have handlers of their own. The
 * outcome rests on two flags, one for the finish and one for the time left, which the completion
 * and failure queries expose. Falls are counted twice, for the whole stage and since the last
 * checkpoint.
 */
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Subscription.h"
#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/parts/CheckpointStorageController.h"
#include "game/activities/missions/utility/AcrobaticsWrapper.h"
#include "game/activities/missions/utility/CountdownStarterWrapper.h"
#include "game/common/effects/EffectSelector.h"
#include "game/units/animator/AnimatorTriggerInfo.h"

namespace game {

class CollectableStaticResource;
class ICollectableStatic;
class ILineOfObstacles;
class ISpawnLootManager;
class IWeaponInventoryService;
class ProgressionObjective;

struct WipeoutStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return "Полоса препятствий"; }

    LocalizationId DescriptionLocalizationId;  // shown with the cutscene
    MissionPointId PlayerStartPoint;
    std::string soundtrack;      // empty: the music stays the same
    int countdownDuration = 3;   // s, until "GO!"
    int CheckpointReward = 100;  // cash, at each checkpoint
    float maxDuration = 60;      // s
    SceneId levelSceneId;        // loaded in addition to the city
    MissionPointId returnPlayerPosition;
    AnimatorTriggerInfo cheerAnimation;  // at the finish
    AnimatorTriggerInfo cryAnimation;    // when the time is up
    EffectSelector respawnEffect;

    DESCRIBED(WipeoutStageConfig)
};

/// An obstacle course against the clock. A player who falls or dies continues from the last checkpoint.
class WipeoutStage final : public AbstractMissionStage<WipeoutStageConfig>, public IChangeStageStateProvider {
public:
    // Both services come as pointers but are kept as references, so they must not be null and must
    // outlive the stage.
    WipeoutStage(const WipeoutStageConfig& config, const BaseMissionStageServicesContainer& services,
                 IWeaponInventoryService* weaponInventoryService, ISpawnLootManager* spawnLootManager);
    Event<>& OnStageStateChanged() override { return _onStageStateChanged; }
    // Failure is simply the negated time flag. The number of falls or deaths has no influence on
    // this answer.
    bool IsFailed() const override { return !_isTimeLeft; }
    std::vector<FailMissionStageReason> FailReasons() const override;
    // Reports the count for the whole stage, not _previousCheckpointFalls.
    StageExtraInfo ExtraFailInfo() const override { return {{"TotalFalls", _totalFalls}}; }

protected:
    bool IsStageComplete() const override { return _isFinishReached; }
    // Being empty, this keeps the default fail conditions out. Conditions for this stage belong in
    // AddFailConfigs.
    void AddDefaultFailConfigs(FailConfigs& /*configs*/) override {}  // death only costs time
    void AddFailConfigs(FailConfigs& configs) override;
    void AddBeforePrepareRevertableActions(RevertableActions& actions) override;
    bool BeginsElsewhere() const override { return true; }
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    std::string TimeText(float progress) const;
    void SpawnLoot();
    void CollectResource(ICollectableStatic* loot);
    void PlayRespawnEffect();
    void RespawnOnCheckPoint();

    // These are member coroutines that work through the stage object, so the stage must outlive
    // any that is still running.
    Routine FailTimerRoutine();
    Routine FinishRoutine();
    Routine ReturnPlayer();
    Routine RespawnAfterDeath();

    void ListenToCourse();
    void PlayerFall();
    void PlayerFinish();
    void PlayerReachCheckPoint(MissionPointConfig point);
    void PlayerDead(IUnit* player);
    void CleanUp();

    IWeaponInventoryService& _weaponInventoryService;
    ISpawnLootManager& _spawnLootManager;
    SoundtrackWrapper _soundtrackWrapper;
    // The optional wrappers can be empty while the stage exists, so check for a value before using
    // one.
    std::optional<AcrobaticsWrapper> _acrobaticWrapper;
    std::optional<CheckpointStorageController> _checkpointStorage;
    CancellationSource _startCountdown;
    std::optional<CountdownStarterWrapper> _countdownWrapper;
    std::shared_ptr<ProgressionObjective> _remainingTimeProgressionObjective;
    Ref<ILineOfObstacles> _lineOfObstacles;
    Subscriptions _course;
    // Kept apart from _course, so that it can end or be replaced without losing the other
    // subscriptions.
    Subscription _deaths;  // the player's
    std::vector<Ref<CollectableStaticResource>> _lootOnLevel;
    // Separate handles let the finish, the clock and the respawn be stopped independently of each
    // other.
    Routine _finishReachedRoutine, _failTimerRoutine, _deathRoutine;
    bool _isPrepared = false;            // there is something to clean up
    bool _isInventoryTemporary = false;  // the player has borrowed weapons to return
    bool _isFinishReached = false;
    // Must start as true: IsFailed returns its negation, so a false start would report a failure
    // before the clock has run.
    bool _isTimeLeft = true;
    int _reachedCheckpointAmount = 0;
    int _previousCheckpointFalls = 0;  // since the last checkpoint
    int _totalFalls = 0;
    Event<> _onStageStateChanged;
};

}  // namespace game
