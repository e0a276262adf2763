#include "game/city/crowd/FirstCrowd.h"

#include <algorithm>
#include <functional>

#include "engine/base/Geometry.h"
#include "engine/base/Random.h"
#include "game/city/crowd/CityCrowdSpawner.h"
#include "game/city/population/DynamicObjectGroups.h"
#include "game/common/Binding.h"
#include "game/common/ListUtility.h"
#include "game/common/SignalBus.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/common/grid/ISpawnAreaSegment.h"
#include "game/common/signals/Signals.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

constexpr int CellsPerFrame = 2;
constexpr float Nearest = 9;  // m from the hero

}  // namespace

BINDING(FirstCrowd) { builder.BindInterfacesTo<FirstCrowd>(); }

void FirstCrowd::Initialize() {
    _group =
        dynamic_cast<NpcDynamicObjectGroup*>(_dynamicObjectsService->GetGroup(SceneGridUtility::NpcDynamicObjectGroup));
    _gridCellProvider->OnCellGroupStateChanged().Add({this, &FirstCrowd::OnCellGroupStateChanged});
    _signalBus->Subscribe<PlayerSpawnedSignal>({this, &FirstCrowd::OnPlayerSpawned});
}
void FirstCrowd::Dispose() {
    _gridCellProvider->OnCellGroupStateChanged().Remove({this, &FirstCrowd::OnCellGroupStateChanged});
    _signalBus->Unsubscribe<PlayerSpawnedSignal>({this, &FirstCrowd::OnPlayerSpawned});
}
void FirstCrowd::OnCellGroupStateChanged(GridCellGroupState state, const std::vector<IGridCell*>& cells) {
    if (state == GridCellGroupState::NewActivated) _newCells = cells;
    if (state != GridCellGroupState::Active) return;
    _activeCells = cells;
    if (_newCells.size() * 3 >= cells.size()) ChooseCells(_newCells);  // else he only walked on
}
/// Who begins anew meets a city that was emptied, though he may be where he was. Those who have come to the rim since
/// then would take the places of the people round him.
void FirstCrowd::OnPlayerSpawned() {
    if (_group != nullptr) _group->Clear();
    ChooseCells(_activeCells);
}

/// As many as people are wanted, all round him; those that he sees first are filled first.
void FirstCrowd::ChooseCells(const std::vector<IGridCell*>& cells) {
    _emptyCells = cells;
    std::erase_if(_emptyCells, [](const IGridCell* cell) {
        return !cell->HasSpawnSegments(SceneGridUtility::NpcDynamicObjectGroup);
    });
    ListUtility::Shuffle(_emptyCells);
    const IUnit* hero = _playerProvider->Player();
    if (_group == nullptr || hero == nullptr) return;
    const int lack = _group->PreferredAmount() - _group->ActiveObjectsInActiveArea();
    const auto wanted = static_cast<std::size_t>(std::max(lack, 0));
    _emptyCells.resize(std::min(_emptyCells.size(), wanted));
    const Vector3 place = hero->Body()->Position();
    std::ranges::sort(_emptyCells, std::greater{}, [middle = Vector2{place.x, place.z}](const IGridCell* cell) {
        return SquaredLength(cell->Position() - middle);
    });
}

void FirstCrowd::Tick() {
    for (int i = 0; i < CellsPerFrame && !_emptyCells.empty(); ++i) {
        IGridCell* cell = _emptyCells.back();
        _emptyCells.pop_back();
        if (_group == nullptr || _group->ActiveObjectsInActiveArea() >= _group->PreferredAmount()) {
            _emptyCells.clear();
        } else {
            TryFill(*cell);
        }
    }
}
void FirstCrowd::TryFill(IGridCell& cell) {
    const auto places = cell.TryGetSpawnSegment(SceneGridUtility::NpcDynamicObjectGroup);
    const IUnit* hero = _playerProvider->Player();
    if (places.empty() || hero == nullptr || cell.State() != GridCellState::Active) return;
    const auto* place = dynamic_cast<const NpcNavmeshSpawnAreaSegment*>(Random::OneOf(places).get());
    if (place == nullptr || Distance(place->SquareCenter, hero->Body()->Position()) < Nearest) return;
    if (IUnit* person = _spawner->TrySpawn(*place)) _group->TryInsert(person);
}

}  // namespace game
