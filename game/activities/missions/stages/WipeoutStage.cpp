#include "game/activities/missions/stages/WipeoutStage.h"

#include <utility>

#include "engine/base/Math.h"
#include "engine/base/Owned.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/activities/cutscenes/ICutscene.h"
#include "game/activities/cutscenes/ICutsceneManager.h"
#include "game/activities/missions/stages/parts/StageTime.h"
#include "game/activities/missions/stages/wipeout/Checkpoint.h"
#include "game/activities/missions/stages/wipeout/ILineOfObstacles.h"
#include "game/activities/objectives/MissionObjectives.h"
#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/common/AssertUtils.h"
#include "game/common/effects/EffectsInvoker.h"
#include "game/common/random/RandomUtility.h"
#include "game/common/scene/ISceneLoader.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/screens/battle/BattleScreenViewModel.h"
#include "game/ui/screens/flow/FlowViewModels.h"
#include "game/ui/services/ICountdownPopupService.h"
#include "game/ui/services/ProgressBarPopupConfigModifier.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/shooting/inventory/IWeaponInventory.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"
#include "game/world/loot/ISpawnLootManager.h"
#include "game/world/loot/StaticCollectables.h"

namespace game {

static const MissionStages::Kind<WipeoutStageConfig, WipeoutStage> s_kind;

DESCRIBE_DERIVED(WipeoutStageConfig, AbstractMissionStageConfig, DescriptionLocalizationId, PlayerStartPoint,
                 soundtrack, countdownDuration, CheckpointReward, maxDuration, levelSceneId, returnPlayerPosition,
                 cheerAnimation, cryAnimation, respawnEffect)

WipeoutStage::WipeoutStage(const WipeoutStageConfig& config, const BaseMissionStageServicesContainer& services,
                           IWeaponInventoryService* weaponInventoryService, ISpawnLootManager* spawnLootManager)
    : AbstractMissionStage(config, services),
      _weaponInventoryService(AssertUtils::NotNull(weaponInventoryService, "weaponInventoryService")),
      _spawnLootManager(AssertUtils::NotNull(spawnLootManager, "spawnLootManager")),
      _soundtrackWrapper(config.soundtrack) {}

void WipeoutStage::AddBeforePrepareRevertableActions(RevertableActions& actions) {
    actions.push_back(std::make_unique<HideUIForChallengeRevertableAction>(WindowProvider, true));
}

void WipeoutStage::AddFailConfigs(FailConfigs& configs) {
    configs.push_back(std::make_unique<GenericFailStageListenerConfig>(this));
}

std::vector<FailMissionStageReason> WipeoutStage::FailReasons() const {
    std::vector<FailMissionStageReason> reasons;
    if (!_isTimeLeft) reasons.push_back(FailMissionStageReason::TimeLeft);
    if (Player()->State()->IsDead()) reasons.push_back(FailMissionStageReason::PlayerDead);
    return reasons;
}

std::string WipeoutStage::TimeText(float progress) const { return StageTime::ToText(Config.maxDuration * progress); }

Task<> WipeoutStage::OnPrepareAsync(CancellationToken cancellationToken) {
    _isPrepared = true;
    _checkpointStorage.emplace(Player());
    UnitVehicleUtility::TryLeaveVehicle(Player());
    SetActiveInput(false);
    _acrobaticWrapper.emplace(Player()->Acrobatics());
    _soundtrackWrapper.PlaySoundtrack();
    _acrobaticWrapper->Activate();
    _remainingTimeProgressionObjective = MakeShared<ProgressionObjective>(
        ProgressionObjective::ProgressToText{this, &WipeoutStage::TimeText},
        std::make_shared<ProgressBarPopupConfigModifier>(Config.MainGoalLocalizationId));
    RegisterObjective(_remainingTimeProgressionObjective);

    _lineOfObstacles =
        co_await LoadAdditiveAndGetComponent<ILineOfObstacles>(SceneLoader, Config.levelSceneId.Text(), true);
    ListenToCourse();
    SpawnLoot();
    _checkpointStorage->SetCheckPoint(RandomUtility::GetRandom(_lineOfObstacles->PlayerSpawnPointSet()));

    RespawnOnCheckPoint();
    const MissionPointConfig& start = PositionsProvider->Get(Config.PlayerStartPoint);
    PlayerRepositioningService->MoveToPoint(start.Position(), start.Rotation());
    UncoverScreen();
    if (_lineOfObstacles->Cutscene()->IsSeen()) co_return;  // whoever tries again only waits for the countdown
    UiNavigator->Show<ChallengeCutsceneScreenModel>()->SetupDescription.Execute(
        Config.DescriptionLocalizationId.Text());
    co_await CutsceneManager->PrepareAndPlayCutscene(_lineOfObstacles->Cutscene(), cancellationToken);
    UiNavigator->Show<BattleScreenViewModel>();
}

void WipeoutStage::SpawnLoot() {
    for (const Ref<Checkpoint>& checkpoint : _lineOfObstacles->CheckpointSet()) {
        auto* loot = _spawnLootManager.SpawnResource<CollectableStaticResource>(checkpoint->CheckpointTransform());
        if (loot == nullptr) continue;
        loot->Setup(std::make_shared<ResourceContent>(std::make_shared<Cash>(Config.CheckpointReward)), true);
        loot->OnCollected().Add({this, &WipeoutStage::CollectResource});
        _lootOnLevel.emplace_back(loot);
    }
}

void WipeoutStage::CollectResource(ICollectableStatic* loot) {
    loot->OnCollected().Remove({this, &WipeoutStage::CollectResource});
    std::erase_if(_lootOnLevel, [loot](const Ref<CollectableStaticResource>& other) { return other.Get() == loot; });
}

void WipeoutStage::PlayRespawnEffect() {
    EffectsInvoker::Request(EffectRequest(Player()->Body()->Position(), Config.respawnEffect.tag));
}

void WipeoutStage::RespawnOnCheckPoint() {
    _checkpointStorage->RespawnUnit();
    PlayRespawnEffect();
}

void WipeoutStage::ListenToCourse() {
    _course.Add(_lineOfObstacles->OnPlayerFall().Subscribe({this, &WipeoutStage::PlayerFall}));
    _course.Add(_lineOfObstacles->OnReachFinish().Subscribe({this, &WipeoutStage::PlayerFinish}));
    _course.Add(_lineOfObstacles->OnPlayerReachCheckpoint().Subscribe({this, &WipeoutStage::PlayerReachCheckPoint}));
}

void WipeoutStage::OnEnter() {
    _deaths = Player()->DeathHandler()->OnDeathFinished().Subscribe({this, &WipeoutStage::PlayerDead});
    Player()->WeaponController()->UnequipCurrentWeapon();
    _isInventoryTemporary = true;
    _weaponInventoryService.UseTemporaryInventory();
    _failTimerRoutine = FailTimerRoutine();
    _failTimerRoutine.Start(*this);
    if (Player()->State()->IsDead()) PlayerDead(Player());  // he died during the scene
}

Routine WipeoutStage::FailTimerRoutine() {
    _remainingTimeProgressionObjective->SetIsVisible(true);
    _remainingTimeProgressionObjective->SetProgress(1);
    co_await CountdownPopupService->CountToGoAsync(Config.countdownDuration, _startCountdown.Token());
    SetActiveInput(true);
    _countdownWrapper.emplace(CountdownPopupService, Config.maxDuration, CountdownMessageConfig::Over(), 5);
    for (float time = 0; time < Config.maxDuration; time += Clock::Delta()) {
        const float left = 1 - time / Config.maxDuration;
        _remainingTimeProgressionObjective->SetProgress(left);
        _countdownWrapper->TryStart(left);
        co_await NextFrame{};
    }
    _remainingTimeProgressionObjective->SetProgress(0);
    SetActiveInput(false);
    co_await UnitUtils::StartAnimation(Player(), Config.cryAnimation);
    co_await Seconds{1};
    _course.Clear();
    co_await ReturnPlayer();
    _isTimeLeft = false;
    _onStageStateChanged();
}

Routine WipeoutStage::ReturnPlayer() {
    const MissionPointConfig& street = PositionsProvider->Get(Config.returnPlayerPosition);
    co_await PlayerRepositioningService->JumpToPoint(street.Position(), street.Rotation());
    PlayRespawnEffect();
    SetActiveInput(true);
}

void WipeoutStage::PlayerReachCheckPoint(MissionPointConfig point) {
    PlayRespawnEffect();
    _checkpointStorage->SetCheckPoint(std::move(point));
    FireSubStageCompleteAnalytic(++_reachedCheckpointAmount, "ReachCheckpoint",
                                 EventData{{"TotalFalls", _totalFalls}, {"CurrentFalls", _previousCheckpointFalls}});
    _previousCheckpointFalls = 0;
}

void WipeoutStage::PlayerFall() {
    ++_previousCheckpointFalls;
    ++_totalFalls;
    RespawnOnCheckPoint();
}

void WipeoutStage::PlayerFinish() {
    _finishReachedRoutine = FinishRoutine();
    _finishReachedRoutine.Start(*this);
}

Routine WipeoutStage::FinishRoutine() {
    if (_countdownWrapper) _countdownWrapper->Interrupt();
    _course.Clear();
    _failTimerRoutine.Stop();
    SetActiveInput(false);
    co_await UnitUtils::StartAnimation(Player(), Config.cheerAnimation);
    co_await ReturnPlayer();
    _isFinishReached = true;
}

void WipeoutStage::PlayerDead(IUnit* /*player*/) {
    _deathRoutine.Stop();
    _deathRoutine = RespawnAfterDeath();
    _deathRoutine.Start(*this);
}

Routine WipeoutStage::RespawnAfterDeath() {
    co_await Seconds{1.5f};
    RespawnOnCheckPoint();
}

void WipeoutStage::OnExit(MissionStageProgressResponse /*response*/) {
    _deaths.End();
    _failTimerRoutine.Stop();
    _finishReachedRoutine.Stop();
    _startCountdown.Cancel();
    if (_countdownWrapper) _countdownWrapper->Interrupt();
    CleanUp();
}

Task<> WipeoutStage::OnDestroyAsync(MissionClearReason /*clearReason*/, CancellationToken /*cancellationToken*/) {
    CleanUp();
    co_return;
}

void WipeoutStage::CleanUp() {
    if (!std::exchange(_isPrepared, false)) return;
    if (std::exchange(_isInventoryTemporary, false)) _weaponInventoryService.UsePersistentInventory();
    _soundtrackWrapper.RestoreSoundtrack();
    if (_acrobaticWrapper) _acrobaticWrapper->RestoreDefault();
    _course.Clear();
    SceneLoader->Unload(Config.levelSceneId.Text()).Forget();
    // Without the course, it would float in the air.
    for (const Ref<CollectableStaticResource>& loot : std::exchange(_lootOnLevel, {})) {
        loot->OnCollected().Remove({this, &WipeoutStage::CollectResource});
        loot->Release();
    }
}

}  // namespace game
