#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Subscription.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/parts/CheckpointStorageController.h"
#include "game/metagame/core/Contents.h"

namespace game {

class IGameRenderService;
class ITornadoSegment;
class IWeaponInventoryService;
class ProgressionObjective;
class SignalBus;
struct SubtractUnitHealthSignal;

struct FallWipeoutStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return "Падение и выживание в торнадо"; }

    LocalizationId DescriptionLocalizationId;  // shown with the cutscene
    float VortexOffset = -45;                  // m, relative to the player's height
    std::string soundtrack;
    std::string windAmbient;   // a sound's key; empty: none
    int delayBeforeStart = 3;  // s, until "GO!"
    bool slowMotion = false;   // while a segment's obstacles are still there
    std::vector<WeaponContent> GiveWeapons;
    WeaponId EquipWeapon;
    GameObjectAssetId cutsceneObjectId;  // missing: none
    MissionPointId cutsceneObjectPosition;
    std::vector<GameObjectAssetId> platformObjectIdSet;  // the segments, from bottom to top
    GameObjectAssetId vortexObjectId;
    GameObjectAssetId trailFxId;       // on hands and feet
    MissionPointId platformsPosition;  // of the bottom segment
    MissionPointId returnPlayerPosition;
    MissionPointId CarParkingPoint;  // for the car he arrives in
    Color CameraBackgroundColor;

    DESCRIBED(FallWipeoutStageConfig)
};

/// The hero falls through a tornado full of flying debris.
class FallWipeoutStage final : public AbstractMissionStage<FallWipeoutStageConfig>, public IChangeStageStateProvider {
public:
    FallWipeoutStage(const FallWipeoutStageConfig& config, const BaseMissionStageServicesContainer& services,
                     IWeaponInventoryService* weaponInventoryService, SignalBus* signalBus,
                     IGameRenderService* gameRenderService);
    Event<>& OnStageStateChanged() override { return _onStageStateChanged; }
    bool IsFailed() const override { return _isFailed; }
    std::vector<FailMissionStageReason> FailReasons() const override { return {FailMissionStageReason::PlayerDead}; }
    StageExtraInfo ExtraFailInfo() const override { return {{"Collisions", _totalCollisions}}; }
    StageExtraInfo ExtraCompleteInfo() const override { return ExtraFailInfo(); }

protected:
    bool IsStageComplete() const override { return _isReachBottom; }
    void AddDefaultFailConfigs(FailConfigs& configs) override;
    void AddBeforePrepareRevertableActions(RevertableActions& actions) override;
    void AddPostPrepareRevertableActions(RevertableActions& actions) override;
    bool BeginsElsewhere() const override { return true; }
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    static constexpr float InvulnerableDuration = 2;  // s, after each hit

    std::string DistanceText(float progress) const;
    void SetCurrentDistanceToBottom(float distance);  // m
    Task<> ShowIntro(CancellationToken cancellationToken);
    Task<> CoverLaterAsync(float delay, CancellationToken token);
    void SpawnTrails();
    float SpawnSegments();  // returns the height of the fall, in m
    Vector3 Top() const;

    Routine VortexMovementRoutine(Vector3 spawnPoint);
    Routine DistanceRoutine();
    Routine SegmentRoutine(ITornadoSegment* segment, Vector3 bottom);
    Routine ReturnPlayerSequence();
    Routine DeathRoutine();

    void SegmentClear(ITornadoSegment* segment);
    void RestoreTime();
    void TakeDamage(const SubtractUnitHealthSignal& signal);
    void ProtectForAMoment();  // he flickers meanwhile
    void PlayerDead(IUnit* player);
    void SetSlowMotion(float timeScale);
    void CleanUp();

    IWeaponInventoryService& _weaponInventoryService;
    SignalBus& _signalBus;
    IGameRenderService& _gameRenderService;
    Subscriptions _subscriptions;
    std::optional<CheckpointStorageController> _checkpointStorage;
    std::shared_ptr<ProgressionObjective> _remainingDistanceProgressionObjective;
    std::vector<ITornadoSegment*> _tornadoSegments;  // from bottom to top
    std::vector<Ref<SceneObject>> _segmentObjects, _trails;
    Ref<SceneObject> _vortex, _cutscene;
    Routine _distanceRoutine, _vortexRoutine, _restoreTimeRoutine, _deathRoutine, _invulnerableRoutine;
    CancellationSource _countdown;
    float _tornadoLength = 0;  // m
    float _currentDistanceToBottom = 0;
    int _totalCollisions = 0;
    bool _isPrepared = false;
    bool _isReachBottom = false;
    bool _isFailed = false;
    Event<> _onStageStateChanged;
};

}  // namespace game
