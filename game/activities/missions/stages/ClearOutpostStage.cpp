#include "game/activities/missions/stages/ClearOutpostStage.h"

#include "engine/base/Errors.h"
#include "game/activities/outposts/IOutpostsService.h"
#include "game/activities/outposts/OutpostArea.h"
#include "game/activities/outposts/OutpostConfigurations.h"
#include "game/world/points/PositionProviders.h"

namespace game {

DESCRIBE_DERIVED(ClearOutpostStageConfig, AbstractMissionStageConfig, outpostId, exploredOutposts,
                 GoalCounterLocalizationId, NpcConfigList)

namespace {

const MissionStages::Kind<ClearOutpostStageConfig, ClearOutpostStage> s_kind;

Task<> ExploreOutpostsAsync(IOutpostsExploreService* outpostsService, OutpostId cleared,
                            std::vector<OutpostId> explored) {
    co_await outpostsService->TryExploreAsync(std::vector(1, cleared), OutpostStatus::Free);
    co_await outpostsService->TryExploreAsync(std::move(explored));
}

}  // namespace

ClearOutpostStage::ClearOutpostStage(const ClearOutpostStageConfig& config,
                                     const BaseMissionStageServicesContainer& services, IUnitFactory* unitFactory,
                                     IShelterProvider* shelterProvider,
                                     IOutpostExpandedConfigurationSet* outpostExpandedConfigurationSet,
                                     IOutpostsExploreService* outpostsService)
    : AbstractAreaFightStage(config, services, unitFactory, shelterProvider),
      _outpostExpandedConfigurationSet(*outpostExpandedConfigurationSet),
      _outpostsService(*outpostsService) {}

void ClearOutpostStage::ShowArea(bool isVisible) const {
    if (IOutpostArea* area = OutpostAreaStorage::Get(Config.outpostId)) area->SetActive(isVisible);
}

Task<> ClearOutpostStage::OnPrepareAsync(CancellationToken cancellationToken) {
    ShowArea(true);
    const IOutpostExpandedConfiguration* outpost = _outpostExpandedConfigurationSet.GetExpanded(Config.outpostId);
    if (outpost->Position() == nullptr) throw InvalidOperationError("The outpost to clear has no position");
    const Vector3 position = outpost->Position()->Position();
    const float radius = outpost->Radius();
    co_await PrepareFightAsync(position, radius, cancellationToken);
    constexpr float MarkerHeight = 1.5f;  // m
    _outpostPoint = std::make_unique<OutpostPointOfInterest>(
        std::make_shared<PointOfInterestStaticPositionProvider>(position + Vector3{0, MarkerHeight, 0}),
        OutpostStatus::Captured, radius, true);
    co_await Seconds{0.1f, cancellationToken};
}

void ClearOutpostStage::OnEnter() {
    _outpostPoint->SetIsVisible(true);
    PointsOfInterestStorage->Add(_outpostPoint.get());
    ActivateEnemies();
}

void ClearOutpostStage::OnExit(MissionStageProgressResponse response) {
    PointsOfInterestStorage->Remove(_outpostPoint.get());
    if (response != MissionStageProgressResponse::Success) return;
    ExploreOutpostsAsync(&_outpostsService, Config.outpostId, Config.exploredOutposts).Forget();
}

Task<> ClearOutpostStage::OnDestroyAsync(MissionClearReason /*clearReason*/, CancellationToken /*cancellationToken*/) {
    ShowArea(false);
    ClearFight();
    co_return;
}

}  // namespace game
