#include "game/activities/missions/stages/ExplodePyramidsStage.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Scene.h"
#include "game/activities/missions/stages/explodePyramids/ChallengePointOfInterest.h"
#include "game/activities/missions/stages/parts/CarParking.h"
#include "game/activities/missions/stages/parts/StageEnemies.h"
#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/units/IUnit.h"
#include "game/units/shooting/weapon/TestProjectile.h"

namespace game {

DESCRIBE_DERIVED(ExplodePyramidsStageConfig, AbstractMissionStageConfig, DescriptionLocalizationId, PlayerStartPoint,
                 CutsceneObjectID, CountDownDuration, Duration, Pyramids, GiveWeapons, EquipWeapon, PostCompletionDelay,
                 CarParkingPoint)

static const MissionStages::Kind<ExplodePyramidsStageConfig, ExplodePyramidsStage> s_kind;

bool ExplodePyramidsStage::Pyramid::IsDestroyed() const {
    return std::all_of(PointOfInterests.begin(), PointOfInterests.end(),
                       [](const Ref<IChallengePointOfInterest>& point) { return !point || point->IsDestroyed(); });
}

ExplodePyramidsStage::ExplodePyramidsStage(const ExplodePyramidsStageConfig& config,
                                           const BaseMissionStageServicesContainer& services,
                                           IWeaponInventoryService* weaponInventoryService)
    : AbstractChallengeStage(config, services), _weaponInventoryService(*weaponInventoryService) {}

float ExplodePyramidsStage::RemainingTime() const { return _stageCompletionTime - Clock::Time(); }

void ExplodePyramidsStage::AddFailConfigs(FailConfigs& configs) {
    configs.push_back(std::make_unique<PredicateFailStageListenerConfig>(
        FailMissionStageReason::TimeLeft, [this] { return RemainingTime() <= 0 && !_isStageCompleting; }));
}

void ExplodePyramidsStage::AddBeforePrepareRevertableActions(RevertableActions& actions) {
    // The stage is a game, so the police don't mind.
    actions.push_back(std::make_unique<AddAttributeRevertableAction>(
        Player(), std::vector<UnitAttribute>{UnitAttributesUtility::Challenge}));
    actions.push_back(std::make_unique<HideHandsSlotRevertableAction>(WindowProvider));
    actions.push_back(std::make_unique<HideUIForChallengeRevertableAction>(WindowProvider, true));
    actions.push_back(std::make_unique<EquipPlayerTemporaryInventoryRevertableAction>(
        Player(), &_weaponInventoryService, Config.GiveWeapons, Config.EquipWeapon));
}

std::string ExplodePyramidsStage::ProgressText(float /*progress*/) const {
    return Format("{0}/{1}", Config.Pyramids.size() - _alivePyramids.size(), Config.Pyramids.size());
}

Task<> ExplodePyramidsStage::OnPrepareAsync(CancellationToken cancellationToken) {
    _progressionObjective = RegisterProgress({this, &ExplodePyramidsStage::ProgressText});
    CarParking::ExitAndPark(Player(), *PositionsProvider, Config.CarParkingPoint);
    const MissionPointConfig& start = PositionsProvider->Get(Config.PlayerStartPoint);
    PlayerRepositioningService->MoveToPoint(start.Position(), start.Rotation());
    SpawnPyramids();
    ICutscene* cutscene = KeepCutscene(SpawnObject(Config.CutsceneObjectID, false, true));
    co_await ShowIntroAsync(cutscene, Config.CountDownDuration, cancellationToken);
}

void ExplodePyramidsStage::SpawnPyramids() {
    for (const MissionPointIdWithGameObjectAssetId& pyramid : Config.Pyramids) {
        SceneObject* object = SpawnObject(pyramid.gameObjectAssetId, pyramid.missionPointId, true, true);
        _spawnedGameObjects.emplace_back(object);
        Pyramid& alive = _alivePyramids.emplace_back();
        for (auto* point : object->GetAllInChildren<IChallengePointOfInterest>(true)) {
            alive.PointOfInterests.emplace_back(point);
        }
    }
}

void ExplodePyramidsStage::OnEnter() {
    _stageCompletionTime = Clock::Time() + static_cast<float>(Config.Duration);
    _timerLoop = TimerLoop();
    _timerLoop.Start(*this);
    _destroyLoop = DestroyLoop();
    _destroyLoop.Start(*this);
    _progressionObjective->SetIsVisible(true);
}

Routine ExplodePyramidsStage::TimerLoop() {
    while (RemainingTime() > 0) {
        if (!_isStageCompleting) {
            _progressionObjective->SetProgress(Clamp01(RemainingTime() / static_cast<float>(Config.Duration)));
        }
        co_await NextFrame{};
    }
}

Routine ExplodePyramidsStage::DestroyLoop() {
    while (true) {
        std::erase_if(_alivePyramids, [](const Pyramid& pyramid) { return pyramid.IsDestroyed(); });
        if (_alivePyramids.empty()) break;
        co_await NextFrame{};
    }
    _progressionObjective->SetProgress(_progressionObjective->Progress());  // updates the text, to include the last one
    _isStageCompleting = true;
    co_await Seconds{Config.PostCompletionDelay};
    _isStageComplete = true;
}

void ExplodePyramidsStage::StopLoops() {
    _timerLoop.Stop();
    _destroyLoop.Stop();
}

/// Removes rockets still in the air, which would otherwise explode after crimes count again.
static void TakeOutOfTheAir(const IUnit* shooter) {
    for (TestProjectile* projectile : Scene::FindAll<TestProjectile>()) {
        if (projectile->IsActive() && projectile->Sender() == shooter) projectile->ReturnElement();
    }
}

void ExplodePyramidsStage::OnExit(MissionStageProgressResponse /*response*/) {
    StopLoops();
    TakeOutOfTheAir(Player());
}

static Task<> TakeAway(IGameObjectFactory* factory, std::vector<Ref<SceneObject>> pyramids, Ref<IUnit> onlooker) {
    for (const Ref<SceneObject>& pyramid : pyramids) {
        if (!pyramid) continue;
        for (auto* mark : pyramid->GetAllInChildren<ChallengePointOfInterest>(true)) mark->SetEnabled(false);
    }
    co_await StageEnemies::UntilGone(onlooker);
    for (const Ref<SceneObject>& pyramid : pyramids) {
        if (pyramid) factory->Destroy(pyramid.Get());
    }
}

Task<> ExplodePyramidsStage::OnDestroyAsync(MissionClearReason clearReason, CancellationToken /*cancellationToken*/) {
    StopLoops();
    const Ref<IUnit> onlooker = clearReason == MissionClearReason::Restart ? nullptr : Player();
    TakeAway(GameObjectFactory, std::exchange(_spawnedGameObjects, {}), onlooker).Forget();
    _alivePyramids.clear();
    DestroyCutscene();
    co_return;
}

}  // namespace game
