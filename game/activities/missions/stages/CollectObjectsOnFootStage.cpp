#include "game/activities/missions/stages/CollectObjectsOnFootStage.h"

#include <algorithm>

#include "engine/render/ShapeModel.h"
#include "engine/scene/SceneObject.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/metagame/core/IContent.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/world/loot/ICollectableStatic.h"
#include "game/world/loot/StaticCollectables.h"
#include "game/world/points/PositionProviders.h"

namespace game {

DESCRIBE(CollectableObjectConfig, LootContent, SpawnPoint, Look)
DESCRIBE_DERIVED(CollectObjectsOnFootStageConfig, AbstractMissionStageConfig, GoalCounterLocalizationId,
                 CollectableObjects, DisableNearestObjectIcon)

static const MissionStages::Kind<CollectObjectsOnFootStageConfig, CollectObjectsOnFootStage> s_kind;

CollectObjectsOnFootStage::CollectObjectsOnFootStage(const CollectObjectsOnFootStageConfig& config,
                                                     const BaseMissionStageServicesContainer& services,
                                                     IStaticCollectableFactory* staticCollectableFactory)
    : AbstractMissionStage(config, services),
      _staticCollectableFactory(*staticCollectableFactory),
      _goal(config.MainGoalLocalizationId, config.GoalCounterLocalizationId,
            static_cast<int>(config.CollectableObjects.size())) {}

Task<> CollectObjectsOnFootStage::OnPrepareAsync(CancellationToken /*cancellationToken*/) {
    for (const CollectableObjectConfig& config : Config.CollectableObjects) InstantiateCollectable(config);
    RegisterObjective(_goal.Objective());
    _pointOfInterest = std::make_unique<MissionPointOfInterest>(
        std::make_shared<PointOfInterestClosestPositionProvider>(IndicatorOffset, Player()->Body()->Transform(),
                                                                 _collectableTargets),
        IndicatorType::ObjectOfInterest, MapIconType::Delivery, false, true);
    co_return;
}

void CollectObjectsOnFootStage::InstantiateCollectable(const CollectableObjectConfig& config) {
    const MissionPointConfig& point = PositionsProvider->Get(config.SpawnPoint);
    SceneObject* target = SceneObject::Create("CollectableTarget");
    target->KeepAcrossScenes();
    target->GetTransform().SetPosition(point.Position());
    target->GetTransform().SetRotation(point.Rotation());
    _collectableTargets.push_back(target);
    ICollectableStatic* collectable = _staticCollectableFactory.Create(*config.LootContent, &target->GetTransform());
    auto* resource = dynamic_cast<CollectableStaticResource*>(collectable);
    if (resource != nullptr && config.Look != nullptr) resource->ShowAs(*config.Look);
    collectable->OnCollected().Add({this, &CollectObjectsOnFootStage::OnCollectableCollected});
    _collectables.push_back(collectable);
}

void CollectObjectsOnFootStage::OnEnter() {
    if (Config.DisableNearestObjectIcon) return;
    PointsOfInterestStorage->Add(_pointOfInterest.get());
    _pointOfInterest->SetIsVisible(true);
}

void CollectObjectsOnFootStage::OnCollectableCollected(ICollectableStatic* collectable) {
    collectable->OnCollected().Remove({this, &CollectObjectsOnFootStage::OnCollectableCollected});
    const auto found = std::find(_collectables.begin(), _collectables.end(), collectable);
    const auto target = _collectableTargets.begin() + (found - _collectables.begin());
    GameObjectFactory->Destroy(*target);
    _collectables.erase(found);
    _collectableTargets.erase(target);
    _goal.SetDone(_goal.Done() + 1);
    FireSubStageCompleteAnalytic(_goal.Done(), SubStageUtility::CollectedObject, {});
}

void CollectObjectsOnFootStage::OnExit(MissionStageProgressResponse /*response*/) {
    PointsOfInterestStorage->Remove(_pointOfInterest.get());
}

Task<> CollectObjectsOnFootStage::OnDestroyAsync(MissionClearReason /*clearReason*/,
                                                 CancellationToken /*cancellationToken*/) {
    for (ICollectableStatic* collectable : _collectables) {
        collectable->OnCollected().Remove({this, &CollectObjectsOnFootStage::OnCollectableCollected});
        _staticCollectableFactory.Destroy(collectable);
    }
    _collectables.clear();
    for (SceneObject* target : _collectableTargets) GameObjectFactory->Destroy(target);
    _collectableTargets.clear();
    co_return;
}

}  // namespace game
