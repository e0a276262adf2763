/*
 * Runs one stage of a mission from preparation to clean-up. PrepareAsync sets up failure checks,
 * revertable actions and the respawn point; PlayAsync enters, waits until the stage is complete or
 * failed, and exits with the result. DestroyAsync comes last and also covers a stage left during
 * preparation. Flags, emptied lists and an optional respawn place record what is still in force,
 * so Exit and DestroyAsync can share their clean-up without doing it twice.
 */
#include "game/activities/missions/stages/AbstractMissionStage.h"

#include <utility>

#include "engine/base/Errors.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/activities/cutscenes/ICutscene.h"
#include "game/activities/cutscenes/ICutsceneManager.h"
#include "game/activities/cutscenes/IStoryScenes.h"
#include "game/activities/missions/AllOf.h"
#include "game/activities/objectives/IMissionObjective.h"
#include "game/activities/revival/IReviveCharacterService.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/screens/battle/BattleScreenViewModel.h"
#include "game/ui/screens/conversation/ConversationScreenViewModel.h"
#include "game/ui/services/ICountdownPopupService.h"
#include "game/ui/services/IFadePopupService.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/NpcInitializeActions.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {

MissionStageBase::MissionStageBase(const AbstractMissionStageConfig& config,
                                   const BaseMissionStageServicesContainer& services)
    : PositionsProvider(services.PointsProvider()),
      PointsOfInterestStorage(services.PointsOfInterestStorage()),
      EntityProvider(services.EntityProvider()),
      AssetDatabase(services.AssetDatabase()),
      GameObjectFactory(services.GameObjectFactory()),
      CountdownPopupService(services.CountdownService()),
      WindowProvider(services.WindowProvider()),
      FadePopupService(services.FadePopupService()),
      InputService(services.InputService()),
      CutsceneManager(services.CutsceneManager()),
      UiNavigator(services.UiNavigator()),
      SceneLoader(services.SceneLoader()),
      PlayerRepositioningService(services.PlayerRepositioningService()),
      _baseConfig(config),
      _playerProvider(*services.PlayerProvider()),
      _respawnPositionStorage(*services.PlayerRespawnPositionStorage()),
      _failStageListenerFactory(*services.FailStageListenerFactory()),
      _objectivePresenter(*services.MissionObjectivePresenter()),
      _storyScenes(*services.StoryScenes()) {}
MissionStageBase::~MissionStageBase() = default;

IUnit* MissionStageBase::Player() const { return _playerProvider.Player(); }
bool MissionStageBase::BeginsWithScene() const {
    // After a defeat the player isn't active yet: he is brought back behind a black screen.
    const bool isThere = Player() != nullptr && Player()->IsActive();
    const GameObjectAssetId& intro = _baseConfig.IntroObjectId;
    return isThere && intro.Value() && !_storyScenes.IsSeen(intro);
}
// Needs the listener that PrepareAsync creates, so it can't be asked before then.
bool MissionStageBase::IsStageRunning() const { return !_failStageListener->IsFailed() && !IsStageComplete(); }
void MissionStageBase::SetActiveInput(bool isActive) { UnitUtils::SetActiveInput(Player(), isActive, _inputHold); }

Task<> MissionStageBase::CoverScreenAsync() {
    _isScreenCovered = true;
    return FadePopupService->ShowAsync(0.5f);
}
void MissionStageBase::UncoverScreen() {
    // Acts only if this stage covered the screen, and only once, so DestroyAsync can call it in
    // every case without hiding someone else's fade.
    if (std::exchange(_isScreenCovered, false)) FadePopupService->HideImmediately();
}

void MissionStageBase::AddDefaultFailConfigs(FailConfigs& configs) {
    configs.push_back(std::make_unique<PlayerDeathFailStageListenerConfig>());
}

Task<> MissionStageBase::PrepareAsync(CancellationToken cancellationToken) {
    if (BeginsElsewhere()) {
        co_await CoverScreenAsync();
        // What was last said on the radio doesn't belong there.
        WindowProvider->GetPopup<DialoguePopupViewModel>()->ShowMessage.Execute({});
    }
    {
        FailConfigs configs;
        AddDefaultFailConfigs(configs);
        AddFailConfigs(configs);
        // Created before the respawn point is registered, because ForgetRespawn asks the listener,
        // without a null check, once there is a place to forget.
        _failStageListener = _failStageListenerFactory.Create(configs);
    }
    // Emptied first, so that preparing again doesn't add the same actions twice.
    _beforePrepareRevertableActions.clear();
    if (!_baseConfig.MusicTheme.empty()) {
        _beforePrepareRevertableActions.push_back(std::make_unique<PlayMusicRevertableAction>(_baseConfig.MusicTheme));
    }
    AddBeforePrepareRevertableActions(_beforePrepareRevertableActions);
    _postPrepareRevertableActions.clear();
    AddPostPrepareRevertableActions(_postPrepareRevertableActions);
    if (_baseConfig.PlayerRespawnPoint.Value()) {
        const MissionPointConfig& point = PositionsProvider->Get(_baseConfig.PlayerRespawnPoint);
        _respawnPositionStorage.AddRespawn(point.Position(), point.Rotation());
        // Remembered as the key for releasing the point later, and as the sign that there is one.
        _respawnPlace = point.Position();
    }
    // Set before the first action and the waits that follow. If preparation is cancelled on the
    // way, DestroyAsync sees the flag and reverts these actions; otherwise the stage's music would
    // go on after it.
    _isPreparationInForce = true;
    for (const auto& action : _beforePrepareRevertableActions) action->Invoke();
    co_await OnPrepareAsync(cancellationToken);
    // Without a scene, a covered screen stays covered until UncoverScreen is called.
    if (!BeginsWithScene()) co_return;
    _isScreenCovered = false;  // the scene uncovers it
    co_await _storyScenes.ShowAsync(_baseConfig.IntroObjectId, _baseConfig.IntroTextId, cancellationToken);
}

Task<MissionStageProgressResponse> MissionStageBase::PlayAsync(CancellationToken cancellationToken) {
    Enter();
    // Quiet turns a cancellation into a result, so that Exit can run before the error is thrown
    // on. The caller still sees a cancelled task, but the actions are reverted and the player has
    // his input back.
    if (const bool isCancelled = co_await Quiet(Until([this] { return !IsStageRunning(); }, cancellationToken))) {
        Exit(MissionStageProgressResponse::Interrupted);
        throw OperationCancelledError();
    }
    const MissionStageProgressResponse status = Status();
    Exit(status);
    co_return status;
}

// Failure is watched only from the end: the actions and OnEnter have set up the stage by then, so
// a half-built state can't count as a defeat.
void MissionStageBase::Enter() {
    for (const auto& action : _postPrepareRevertableActions) action->Invoke();
    OnEnter();
    _failStageListener->StartCheckFailStatus();
}

MissionStageProgressResponse MissionStageBase::Status() const {
    if (IsStageRunning()) return MissionStageProgressResponse::InProgress;
    // Failure goes before success: if the player dies at the moment the goal is reached, the stage
    // counts as lost. Whether he may continue decides between Failed and FailedCompletely.
    if (_failStageListener->IsFailed()) {
        return _failStageListener->IsPossibleContinue() ? MissionStageProgressResponse::Failed
                                                        : MissionStageProgressResponse::FailedCompletely;
    }
    return IsStageComplete() ? MissionStageProgressResponse::Success : MissionStageProgressResponse::Failed;
}

void MissionStageBase::Exit(MissionStageProgressResponse response) {
    // Even if a step fails, the player gets back his screen and his weapons.
    AllOf all;
    all.Do([&] { EndPreparation(); });
    // Reverted in the order of invoking, not backwards, so actions in one list shouldn't rely on
    // being undone in reverse.
    for (const auto& action : _postPrepareRevertableActions) all.Do([&] { action->Revert(); });
    all.Do([&] { _failStageListener->StopCheckFailStatus(); });
    // After a defeat or an interruption the respawn point stays, and is dealt with by
    // DestroyAsync.
    if (response == MissionStageProgressResponse::Success) ForgetRespawn();
    all.Do([&] { OnExit(response); });
    SetActiveInput(true);
    all.ThrowFirst();
}

// Does nothing without a registered place, and resets it at the end, so the calls from Exit and
// DestroyAsync together release it once. A failed stage hands it to KeepForLoser instead of
// removing it.
void MissionStageBase::ForgetRespawn() {
    if (!_respawnPlace) return;
    _failStageListener->IsFailed() ? _respawnPositionStorage.KeepForLoser(*_respawnPlace)
                                   : _respawnPositionStorage.RemoveRespawn(*_respawnPlace);
    _respawnPlace.reset();
}

void MissionStageBase::EndPreparation() {
    AllOf all;
    // Cleared in the same step, so when Exit has reverted the actions, DestroyAsync doesn't revert
    // them again.
    if (std::exchange(_isPreparationInForce, false)) {
        for (const auto& action : _beforePrepareRevertableActions) all.Do([&] { action->Revert(); });
    }
    for (const auto& objective : std::exchange(_missionObjectives, {})) {
        all.Do([&] { _objectivePresenter.Remove(objective); });
    }
    all.ThrowFirst();
}

// Asks the listener of the stage just failed, so it needs a prepared stage. Where continuing is
// impossible it answers Fail at once, without waiting.
Task<ContinueMissionStageResponse> MissionStageBase::WaitForContinueAsync(CancellationToken cancellationToken) {
    if (!_failStageListener->IsPossibleContinue()) co_return ContinueMissionStageResponse::Fail;
    const bool isContinued = co_await _failStageListener->OnStageContinueResponseAsync(cancellationToken);
    co_return isContinued ? ContinueMissionStageResponse::Success : ContinueMissionStageResponse::Fail;
}

Task<> MissionStageBase::DestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) {
    // The call may come before PrepareAsync has got as far as creating the listener.
    if (_failStageListener != nullptr) _failStageListener->StopCheckFailStatus();
    ForgetRespawn();
    AllOf all;
    if (_isPreparationInForce) {  // the mission was left during preparation, so Exit was never called
        all.Do([&] { UiNavigator->Show<BattleScreenViewModel>(); });
        all.Do([&] { EndPreparation(); });
    }
    // Done before the wait below, so a cancelled OnDestroyAsync can't leave the player without
    // input or behind a black screen.
    SetActiveInput(true);
    UncoverScreen();
    co_await OnDestroyAsync(clearReason, cancellationToken);
    // Held back until OnDestroyAsync has run.
    all.ThrowFirst();
}

std::vector<FailMissionStageReason> MissionStageBase::GetFailReasons() const {
    return _failStageListener == nullptr ? std::vector<FailMissionStageReason>{} : _failStageListener->GetFailReasons();
}

void MissionStageBase::InitializeEnemyBlueprint() {
    // Held both here and in the blueprint, because SpawnNpc changes this one action for each
    // enemy.
    SetPatrolPoints = std::make_shared<SetPatrolPointsNpcInitializeAction>(PositionsProvider);
    NpcBlueprint = std::make_shared<BaseNpcBlueprint>();
    NpcBlueprint->AddAction(SetPatrolPoints)
        .AddAction(std::make_shared<EnableNpcInitializeAction>(true))
        .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true));
}

IUnit* MissionStageBase::SpawnNpc(BaseNpcBlueprint& blueprint, SetPatrolPointsNpcInitializeAction& setPatrolPoints,
                                  const NpcSpawnConfig& spawnConfig, IUnitFactory& unitFactory,
                                  const MissionPointConfig& point) {
    // The blueprint and this action are reused from enemy to enemy, so all three settings must be
    // made anew each time. Without an AI configuration, null replaces the pointer of the previous
    // enemy. The pointer leads into spawnConfig, which has to live as long as it is used.
    setPatrolPoints.SetAiConfig(spawnConfig.AiConfig ? &*spawnConfig.AiConfig : nullptr);
    blueprint.SetUnit(spawnConfig.NpcBlueprintPreset).SetPositionAndRotation(point);
    return unitFactory.SpawnNpc(blueprint);
}

SceneObject* MissionStageBase::SpawnObject(const GameObjectAssetId& assetId, const MissionPointId& pointId,
                                           bool isActive, bool injectDependencies) {
    const MissionPointConfig& point = PositionsProvider->Get(pointId);
    return SpawnObject(assetId, point.Position(), point.Rotation(), isActive, injectDependencies);
}
SceneObject* MissionStageBase::SpawnObject(const GameObjectAssetId& assetId, Vector3 position, Quaternion rotation,
                                           bool isActive, bool injectDependencies) {
    SceneObject* object = GameObjectFactory->Instantiate(AssetDatabase->GetGameObject(assetId), position, rotation,
                                                         nullptr, injectDependencies);
    // Set after creation in either case, so isActive decides the state, whatever the asset's own
    // was.
    object->SetActive(isActive);
    return object;
}
SceneObject* MissionStageBase::SpawnObject(const GameObjectAssetId& assetId, bool isActive, bool injectDependencies) {
    SceneObject* object =
        GameObjectFactory->Instantiate(AssetDatabase->GetGameObject(assetId), nullptr, injectDependencies);
    object->SetActive(isActive);
    return object;
}

Task<> MissionStageBase::ShowCutsceneWithCountdown(CancellationToken cancellationToken, int countdownDuration,
                                                   Ref<ICutscene> cutscene) {
    // Not awaited, so the countdown can run over the end of the cutscene. A cutscene of 10 s with
    // a countdown of 3 gives a wait of 7 s in real time, then the count. The cutscene mustn't be
    // null here.
    CutsceneManager->PrepareAndPlayCutscene(cutscene, cancellationToken).Forget();
    co_await RealSeconds{cutscene->Duration() - static_cast<float>(countdownDuration), cancellationToken};
    co_await CountdownPopupService->CountToGoAsync(countdownDuration, cancellationToken);
}

void MissionStageBase::RegisterObjective(std::shared_ptr<IMissionObjective> objective) {
    // Kept so that EndPreparation can take it from the presenter again.
    _missionObjectives.push_back(objective);
    _objectivePresenter.Register(std::move(objective));
}

bool MissionStageBase::HasProgressBar() const { return _objectivePresenter.HasProgressBar(); }

void MissionStageBase::FireSubStageCompleteAnalytic(int index, std::string name, std::optional<EventData> extraData) {
    _onSubStageComplete({index, std::move(name), std::move(extraData)});
}

}  // namespace game
