#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/container/Implements.h"
#include "game/activities/missions/configurations/MissionConfig.h"
#include "game/activities/missions/configurations/StageRecords.h"
#include "game/activities/missions/failStageListeners/FailStageListenerConfigs.h"
#include "game/activities/missions/revertableActions/RevertableActions.h"
#include "game/activities/missions/stages/BaseMissionStageServicesContainer.h"
#include "game/activities/missions/stages/IMissionStage.h"
#include "game/activities/missions/stages/parts/SubStageUtility.h"
#include "game/common/KindRegistry.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

class BaseNpcBlueprint;
class ICutscene;
class IFailMissionStageListener;
class IMissionObjective;
class IUnit;
class IUnitFactory;
class SetPatrolPointsNpcInitializeAction;

/// The lifecycle of a stage: it is prepared, played, perhaps played again, and destroyed. Derived classes do the rest.
class MissionStageBase : public Implements<IMissionStage> {
public:
    using FailConfigs = std::vector<std::unique_ptr<IFailMissionStageListenerConfig>>;
    using RevertableActions = std::vector<std::unique_ptr<IRevertableAction>>;

    ~MissionStageBase() override;
    Event<const SubStageAnalyticData&>& OnSubStageComplete() override { return _onSubStageComplete; }
    Event<const std::any&>& OnSubStageMetaDataEvent() override { return _onSubStageMetaDataEvent; }
    StageExtraInfo ExtraFailInfo() const override { return {}; }
    StageExtraInfo ExtraCompleteInfo() const override { return {}; }

    Task<> PrepareAsync(CancellationToken cancellationToken) final;
    Task<MissionStageProgressResponse> PlayAsync(CancellationToken cancellationToken) final;
    Task<ContinueMissionStageResponse> WaitForContinueAsync(CancellationToken cancellationToken) final;
    Task<> DestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) final;
    std::vector<FailMissionStageReason> GetFailReasons() const final;

protected:
    static constexpr Vector3 IndicatorOffset{0, 2, 0};  // how far markers are above their targets

    MissionStageBase(const AbstractMissionStageConfig& config, const BaseMissionStageServicesContainer& services);

    virtual bool IsStageComplete() const = 0;
    virtual void OnEnter() = 0;
    virtual void OnExit(MissionStageProgressResponse response) = 0;
    /// Whether it takes the player elsewhere: then the screen is covered before anything changes, until the stage calls
    /// UncoverScreen.
    virtual bool BeginsElsewhere() const { return false; }
    virtual Task<> OnPrepareAsync(CancellationToken cancellationToken) = 0;
    virtual Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) = 0;
    virtual void AddDefaultFailConfigs(FailConfigs& configs);  // the player's death
    virtual void AddFailConfigs(FailConfigs& /*configs*/) {}
    virtual void AddBeforePrepareRevertableActions(RevertableActions& /*actions*/) {}  // done once, when preparing
    virtual void AddPostPrepareRevertableActions(RevertableActions& /*actions*/) {}    // done at each start

    IUnit* Player() const;
    bool BeginsWithScene() const;
    bool IsStageRunning() const;         // neither failed nor complete
    void SetActiveInput(bool isActive);  // the player gets it back when the stage ends, at the latest
    Task<> CoverScreenAsync();
    void UncoverScreen();  // done when the stage ends, at the latest

    /// For stages that spawn NPCs: creates NpcBlueprint and SetPatrolPoints.
    void InitializeEnemyBlueprint();
    static IUnit* SpawnNpc(BaseNpcBlueprint& blueprint, SetPatrolPointsNpcInitializeAction& setPatrolPoints,
                           const NpcSpawnConfig& spawnConfig, IUnitFactory& unitFactory,
                           const MissionPointConfig& point);

    SceneObject* SpawnObject(const GameObjectAssetId& assetId, const MissionPointId& pointId, bool isActive,
                             bool injectDependencies);
    SceneObject* SpawnObject(const GameObjectAssetId& assetId, Vector3 position, Quaternion rotation, bool isActive,
                             bool injectDependencies);
    SceneObject* SpawnObject(const GameObjectAssetId& assetId, bool isActive, bool injectDependencies);

    /// The countdown ends together with the cutscene.
    Task<> ShowCutsceneWithCountdown(CancellationToken cancellationToken, int countdownDuration,
                                     Ref<ICutscene> cutscene);
    void RegisterObjective(std::shared_ptr<IMissionObjective> objective);  // until the stage ends
    bool HasProgressBar() const;                                           // false: only text fits on the screen
    void FireSubStageCompleteAnalytic(int index, std::string name, std::optional<EventData> extraData);
    void FireStageMetaDataAnalytic(const std::any& data) { _onSubStageMetaDataEvent(data); }

    IMissionPointProvider* PositionsProvider;
    IPointsOfInterestStorage* PointsOfInterestStorage;
    IMissionEntityProvider* EntityProvider;
    IAssetDatabase* AssetDatabase;
    IGameObjectFactory* GameObjectFactory;
    ICountdownPopupService* CountdownPopupService;
    IWindowProvider* WindowProvider;
    IFadePopupService* FadePopupService;
    IInputService* InputService;
    ICutsceneManager* CutsceneManager;
    IUINavigator* UiNavigator;
    ISceneLoader* SceneLoader;
    IPlayerRepositioningService* PlayerRepositioningService;
    std::shared_ptr<BaseNpcBlueprint> NpcBlueprint;  // shared, and filled in again before each spawn
    std::shared_ptr<SetPatrolPointsNpcInitializeAction> SetPatrolPoints;

private:
    MissionStageProgressResponse Status() const;
    void Enter();
    void Exit(MissionStageProgressResponse response);
    void ForgetRespawn();
    void EndPreparation();  // undoes its changes

    const AbstractMissionStageConfig& _baseConfig;
    IPlayerProvider& _playerProvider;
    IPlayerRespawnPositionStorage& _respawnPositionStorage;
    IFailMissionStageListenerFactory& _failStageListenerFactory;
    IMissionObjectivePresenter& _objectivePresenter;
    IStoryScenes& _storyScenes;
    std::shared_ptr<IFailMissionStageListener> _failStageListener;
    RevertableActions _beforePrepareRevertableActions;
    std::optional<Vector3> _respawnPlace;  // while it is registered
    bool _isPreparationInForce = false;
    bool _isScreenCovered = false;
    Subscription _inputHold;
    RevertableActions _postPrepareRevertableActions;
    std::vector<std::shared_ptr<IMissionObjective>> _missionObjectives;
    Event<const SubStageAnalyticData&> _onSubStageComplete;
    Event<const std::any&> _onSubStageMetaDataEvent;
};

/// The base of a stage with its own type of configuration.
template <class TConfig> class AbstractMissionStage : public MissionStageBase {
protected:
    AbstractMissionStage(const TConfig& config, const BaseMissionStageServicesContainer& services)
        : MissionStageBase(config, services), Config(config) {}

    const TConfig& Config;
};

/// In each stage's source file:
///   static const MissionStages::Kind<SurviveStageConfig, SurviveStage> s_kind;
/// The stage's constructor takes the configuration, the container of services, then anything else it needs.
using MissionStages = KindRegistry<AbstractMissionStageConfig, IMissionStage, BaseMissionStageServicesContainer>;

}  // namespace game
