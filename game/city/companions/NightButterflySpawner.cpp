/*
 * Creates hireable people, takes them back and counts how many are hired. The constructor prepares
 * one blueprint, and TrySpawn fills in the unit and the place before each use. Each spawned unit
 * gets a NightButterfly, whose hire event moves the counter. An entry leaves the list either
 * through Return or, if its unit vanished with a scene, when the next scene has loaded; on both
 * paths a person still hired is subtracted from the counter.
 */
#include "game/city/companions/NightButterflySpawner.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/Owned.h"
#include "game/camera/PictureUtility.h"
#include "game/city/companions/NightButterfly.h"
#include "game/city/companions/NightButterflyConfiguration.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/grid/ISpawnAreaSegment.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/common/signals/Signals.h"
#include "game/units/IUnit.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/NpcInitializeActions.h"
#include "game/units/interactions/IInteractionAction.h"
#include "game/units/minds/NpcNavmeshUtility.h"

namespace game {

BINDING(NightButterflySpawner) { builder.BindInterfacesTo<NightButterflySpawner>(); }

NightButterflySpawner::NightButterflySpawner(IPointsOfInterestStorage* pointsOfInterestStorage,
                                             IUnitFactory* unitFactory, INightButterflyConfiguration* configuration,
                                             IInteractionActionFactory* actionFactory,
                                             IInteractionTriggerFactory* triggerFactory, SignalBus* signalBus)
    : _pointsOfInterestStorage(pointsOfInterestStorage), _unitFactory(unitFactory), _configuration(configuration) {
    std::vector<const IInteractionActionConfig*> actions;
    for (const auto& action : configuration->UnitInteractionActionSet()) actions.push_back(action.get());
    // These actions are added once, here: adding them in TrySpawn would pile them up in the shared
    // blueprint with each person.
    _npcBlueprint.AddAction(std::make_shared<EnableNpcInitializeAction>(true))
        .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true))
        .AddAction(std::make_shared<SetupInteractionsNpcInitializeAction>(
            actionFactory, triggerFactory, configuration->UnitTriggerConfig(), std::move(actions)));
    _sceneLoaded = signalBus->Listen<SceneLoadedSignal>({this, &NightButterflySpawner::OnSceneLoaded});
}

IUnit* NightButterflySpawner::TrySpawn(const ISpawnAreaSegment& spawnSegment, bool isCovered) {
    const auto* segment = dynamic_cast<const NpcNavmeshSpawnAreaSegment*>(&spawnSegment);
    // Only navmesh segments are supported; another kind of segment is an error of the caller,
    // unlike a lack of room, which returns nullptr.
    if (segment == nullptr) throw ArgumentOutOfRangeError("spawnSegment");
    const auto position =
        NpcNavmeshUtility::TryGetRandomWalkablePosition(segment->SquareCenter, Vector2{0}, segment->Radius);
    // Without cover, a person must not pop up in the player's view. The position is tried once, so
    // a later call may succeed with the same segment.
    if (!position || (!isCovered && PictureUtility::IsPersonInPicture(*position))) return nullptr;
    const auto yaw = static_cast<float>(RandomServiceProvider::GetDefault()->Range(0, 360));
    _npcBlueprint.SetUnit(_configuration->GetRandomUnit()).SetPositionAndRotation(*position, AngleAxis(yaw, {0, 1, 0}));
    IUnit* unit = _unitFactory->SpawnNpc(_npcBlueprint);
    _butterflies.push_back(MakeShared<NightButterfly>(unit, _pointsOfInterestStorage));
    _butterflies.back()->OnChangeHireState().Add({this, &NightButterflySpawner::OnChangeHireState});
    return unit;
}

void NightButterflySpawner::Return(IUnit* unit) {
    const auto at = std::ranges::find(_butterflies, unit, &NightButterfly::Unit);
    if (at != _butterflies.end()) {
        // This copy keeps the butterfly alive after the erase. It ends with the block, so the mark
        // is removed before the unit goes back to the factory.
        const std::shared_ptr<NightButterfly> butterfly = *at;
        _butterflies.erase(at);
        // Unsubscribed first, then counted by hand: if the unit loses its leader while being
        // returned, the counter doesn't drop a second time.
        butterfly->OnChangeHireState().Remove({this, &NightButterflySpawner::OnChangeHireState});
        if (butterfly->IsHired()) OnChangeHireState(false);
    }
    // Reached for units without an entry too, so they still go back to the factory.
    _unitFactory->Return(unit);
}

/// People who disappeared with their scene are never returned: their marks would stay on the map.
void NightButterflySpawner::OnSceneLoaded(const SceneLoadedSignal&) {
    // Goes through a copy, because the loop erases from the original, which would invalidate its
    // iterators. The copy also keeps each erased butterfly alive for the IsHired() check.
    for (const std::shared_ptr<NightButterfly>& each : std::vector(_butterflies)) {
        if (each->Unit()) continue;
        std::erase(_butterflies, each);
        if (each->IsHired()) OnChangeHireState(false);
    }
}

}  // namespace game
