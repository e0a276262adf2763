/*
 * Keeps a disc of cells active around the observer and answers searches for cells. Tick finds the
 * observer's cell and, when it has changed, UpdateActiveCells compares the disc with _activeCells,
 * switches states and announces the result. SetGrid and RemoveGrid first disable the cells of the
 * previous grid, so the lists never mix two grids. The searches work on chunks first and cells
 * second, and find nothing while no grid is set.
 */
#include "game/world/grid/SceneGridService.h"

#include <algorithm>
#include <limits>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/ListUtility.h"
#include "game/metagame/core/PerformanceSettingsData.h"
#include "game/metagame/services/IPerformanceService.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/world/grid/SceneGridConfig.h"

namespace game {

BINDING(SceneGridService) { builder.BindInterfacesTo<SceneGridService>(); }

bool PlayerSceneGridObserver::IsActive() const { return _playerProvider->IsPlayerExist(); }
// Goes through the player without a check, so call it only while IsActive is true, as Tick does.
Vector3 PlayerSceneGridObserver::Position() const { return _playerProvider->Player()->Body()->Position(); }

SceneGridService::SceneGridService(IPerformanceService* performanceService, ISceneGridConfiguration* gridConfiguration)
    : _performanceService(AssertUtils::NotNull(performanceService, "performanceService")),
      _gridConfiguration(AssertUtils::NotNull(gridConfiguration, "gridConfiguration")) {}

// The old grid must still exist here, because its active cells are disabled before the pointer is
// replaced. The new one can't be null, as it is reset and asked for its cell size.
void SceneGridService::SetGrid(ISceneGrid* grid) {
    DisableAllCells();
    _grid = grid;
    _currentObserverCell = nullptr;  // otherwise nothing would be active until the player enters another cell
    _grid->Reset();
    SetActivateDistance(_performanceService.CurrentPerformanceSettings().ActivateCellDistance, grid->CellSize());
    _settingsUpdates =
        _performanceService.OnSettingsUpdated().Subscribe({this, &SceneGridService::UpdateActivateCellDistance});
}
// Call this before the grid is destroyed. Afterwards Tick returns early and searches come back
// empty.
void SceneGridService::RemoveGrid() {
    DisableAllCells();
    _currentObserverCell = nullptr;
    _grid = nullptr;
}
void SceneGridService::SetObserver(ISceneGridObserver* observer) {
    if (observer == nullptr) throw ArgumentNullError("Argument 'observer' can't be null.");
    _observer = observer;
}

// The new radius shows once the observer enters another cell, because _currentObserverCell is left
// as it is.
void SceneGridService::UpdateActivateCellDistance(const PerformanceSettingsData& settings) {
    SetActivateDistance(settings.ActivateCellDistance, _gridConfiguration.CellSize());
}
void SceneGridService::SetActivateDistance(float distance, float cellSize) {
    if (!(cellSize > 0)) throw ArgumentOutOfRangeError("The grid's cells have no size");
    // Rounded down to whole cells: a distance of 50 with cells of 15 gives radius 3 and a squared
    // radius of 9.
    _activeAreaRadius = static_cast<int>(distance / cellSize);
    _sqrRadius = _activeAreaRadius * _activeAreaRadius;
    // Roughly the square of the radius less one cell, for the radii in use. From ten cells on, there is no perimeter.
    const auto r = static_cast<float>(_sqrRadius);
    // For radius 3, r is 9 and the sum is about 4.15, cut to 4, the square of 2. For radius 10, r
    // is 100 and the result is 107, above any squared distance in the disc. Radius 0 gives -1, so
    // the observer's own cell counts as perimeter.
    _sqrRadiusToPerimeter = static_cast<int>(r * 0.5608f + r * 0.0053f * r - 1.328f);
}

void SceneGridService::Tick() {
    if (!_isActive || _observer == nullptr || !_observer->IsActive() || _grid == nullptr ||
        _gridConfiguration.DisableTick())
        return;
    const Vector3 position = _observer->Position();
    // Leaves early while the observer stays in the same cell, so states and events change only on
    // crossing into another.
    if (_currentObserverCell != nullptr && _currentObserverCell->Rect().Contains(OnGround(position))) return;
    const auto at = Find(position);
    _currentObserverCell = at ? _grid->GetCell((*at)[0], (*at)[1]) : nullptr;
    if (at) {
        UpdateActiveCells((*at)[0], (*at)[1]);
    } else {
        // Outside the grid this runs on each tick, but it returns at once when nothing is active,
        // so the events aren't repeated.
        DisableAllCells();
    }
}

// Visits the square around (x, z), clipped to the grid, and sorts its cells by squared distance
// into disabled, active and perimeter. Active cells left behind outside that square are handled
// afterwards from _activeCells. The state is set only on cells not yet active, which is what makes
// _newActivatedCells a list of real changes.
void SceneGridService::UpdateActiveCells(int x, int z) {
    _lastActivatedCells.clear();
    _newActivatedCells.clear();
    _perimeterCells.clear();
    const auto [width, height] = _grid->Size();
    for (int i = std::max(0, x - _activeAreaRadius); i <= std::min(width - 1, x + _activeAreaRadius); ++i) {
        for (int k = std::max(0, z - _activeAreaRadius); k <= std::min(height - 1, z + _activeAreaRadius); ++k) {
            IGridCell& cell = *_grid->GetCell(i, k);
            // Cleared first, since a cell on the rim before may now lie further in.
            cell.SetInPerimeter(false);
            const int distance = (i - x) * (i - x) + (k - z) * (k - z);
            // Cuts the square's corners off. With radius 3, offset (3, 1) gives 10, above 9, and
            // is disabled; offset (2, 2) gives 8 and stays active, on the perimeter because 8 is
            // above 4.
            if (distance > _sqrRadius) {
                TryDisableCell(cell);
                continue;
            }
            _lastActivatedCells.push_back(&cell);
            if (cell.State() != GridCellState::Active) {
                cell.SetState(GridCellState::Active);
                _newActivatedCells.push_back(&cell);
            }
            if (distance > _sqrRadiusToPerimeter) {
                cell.SetInPerimeter(true);
                _perimeterCells.push_back(&cell);
            }
        }
    }
    // Previously active cells outside the square just checked.
    std::erase_if(_activeCells, [this](const IGridCell* cell) {
        return std::find(_lastActivatedCells.begin(), _lastActivatedCells.end(), cell) != _lastActivatedCells.end();
    });
    while (!_activeCells.empty()) {
        IGridCell* cell = _activeCells.back();
        // Taken out before the call because TryDisableCell erases from this same vector, which
        // would break an ordinary loop over it.
        _activeCells.pop_back();
        TryDisableCell(*cell);
    }
    // The list is empty by now, so it ends up holding exactly the cells of the current disc.
    _activeCells.insert(_activeCells.end(), _lastActivatedCells.begin(), _lastActivatedCells.end());
    NotifyCellGroupSetState();
}
void SceneGridService::TryDisableCell(IGridCell& cell) {
    if (cell.State() == GridCellState::Disabled) return;
    cell.SetState(GridCellState::Disabled);
    std::erase(_activeCells, &cell);
}
// Works on a copy, as TryDisableCell changes _activeCells. All four lists are cleared beforehand,
// so listeners receive empty lists and can drop what they had. With nothing active it returns
// without an event.
void SceneGridService::DisableAllCells() {
    if (_activeCells.empty()) return;
    const std::vector<IGridCell*> cells = _activeCells;
    for (auto* list : {&_activeCells, &_perimeterCells, &_lastActivatedCells, &_newActivatedCells}) list->clear();
    for (IGridCell* cell : cells) TryDisableCell(*cell);
    NotifyCellGroupSetState();
}
// Announces new cells, then the perimeter, then all active ones. Listeners get references to the
// service's own vectors, which the next update refills, so they should copy what they want to
// keep.
void SceneGridService::NotifyCellGroupSetState() {
    if (_gridConfiguration.ShufflePerimeterCells()) ListUtility::Shuffle(_perimeterCells);
    _onCellGroupStateChanged(GridCellGroupState::NewActivated, _newActivatedCells);
    _onCellGroupStateChanged(GridCellGroupState::ActiveOnPerimeter, _perimeterCells);
    _onCellGroupStateChanged(GridCellGroupState::Active, _activeCells);
}

// Tests a chunk's bounds before its cells, so most cells needn't be looked at. Empty when the
// position is off the grid or there is no grid.
std::optional<std::array<int, 2>> SceneGridService::Find(Vector3 position) const {
    const Vector2 point = OnGround(position);
    for (const IGridChunk* chunk : _grid == nullptr ? std::span<IGridChunk* const>{} : _grid->Chunks()) {
        if (!chunk->Rect().Contains(point)) continue;
        for (const auto& address : chunk->CellAddress())
            if (_grid->GetCell(address[0], address[1])->Rect().Contains(point)) return address;
    }
    return {};
}
IGridCell* SceneGridService::TryGetCell(Vector3 position) const {
    const auto at = Find(position);
    return at ? _grid->GetCell((*at)[0], (*at)[1]) : nullptr;
}

// Collects the cell at the position if it has segments for the group, otherwise all matching cells
// of the first ring that has any. Old results are dropped even when the position is off the grid.
void SceneGridService::UpdateGroupAround(Vector3 position, const DynamicObjectGroupId& groupId,
                                         std::vector<IGridCell*>& results) const {
    results.clear();
    const auto at = Find(position);
    if (!at) return;
    const auto [x, z] = *at;
    const auto add = [&](int i, int k) {
        if (IGridCell* cell = _grid->GetCell(i, k); cell->HasSpawnSegments(groupId)) results.push_back(cell);
    };
    add(x, z);
    // Searches in rings around it, up to the nearer edge of the grid on either axis, and one further.
    const auto [width, height] = _grid->Size();
    // In a 10 by 10 grid, (2, 5) is 2 from the nearer edge in x and 4 in z, so the larger, 4, plus
    // 1 gives 5 rings.
    const int limit = std::max(std::min(x, width - 1 - x), std::min(z, height - 1 - z)) + 1;
    for (int ring = 1; ring <= limit && results.empty(); ++ring) {
        const int x0 = std::max(0, x - ring), x1 = std::min(width - 1, x + ring), z0 = std::max(0, z - ring),
                  z1 = std::min(height - 1, z + ring);
        // These two rows include the corners, so the columns below start and end one cell further
        // in to avoid adding corners twice.
        for (int i = x0; i <= x1; ++i) {
            add(i, z1);
            add(i, z0);
        }
        for (int k = z0 + 1; k <= z1 - 1; ++k) {
            add(x0, k);
            add(x1, k);
        }
    }
}

// Prefers the farthest matching cell within maxDistance and falls back to one beyond it. With a
// limit of 100 and cells at 60, 90 and 130, the one at 90 is returned; with just the one at 130,
// that one. Null if no chunk in the direction has a matching cell.
IGridCell* SceneGridService::TryGetFarAwayCell(Vector3 position, Vector3 awayDirection, float maxDistance,
                                               const DynamicObjectGroupId& groupId) const {
    const Vector2 from = OnGround(position), away{awayDirection.x, awayDirection.z};
    IGridCell *found = nullptr, *beyond = nullptr;
    float farthest = std::numeric_limits<float>::lowest();
    for (const IGridChunk* chunk : _grid == nullptr ? std::span<IGridChunk* const>{} : _grid->Chunks()) {
        // Direction is judged by the chunk's centre, not cell by cell, so a kept chunk may offer
        // cells slightly behind. Chunks exactly to the side give 0 and stay in.
        if (!chunk->ContainsSpawnArea(groupId) || Dot(away, Normalized(chunk->Position() - from)) < 0) continue;
        for (const auto& address : chunk->CellAddress()) {
            IGridCell* cell = _grid->GetCell(address[0], address[1]);
            if (!cell->HasSpawnSegments(groupId)) continue;
            const float distance = SquaredLength(cell->Position() - from);
            if (distance <= farthest) continue;
            if (distance <= maxDistance * maxDistance) {
                found = cell;
                farthest = distance;
            } else {
                // Leaves farthest alone, so that a cell out of range can't shut out one within it.
                // The last such cell visited is the fallback.
                beyond = cell;
            }
        }
    }
    return found != nullptr ? found : beyond;
}

// Measures to cell centres, in squared lengths, which order the same way as lengths. On a tie the
// cell visited first stays, and null means that no cell matched.
IGridCell* SceneGridService::TryGetClosestCell(Vector3 position, const DynamicObjectGroupId& groupId) const {
    const Vector2 from = OnGround(position);
    IGridCell* found = nullptr;
    float nearest = std::numeric_limits<float>::max();
    for (const IGridChunk* chunk : _grid == nullptr ? std::span<IGridChunk* const>{} : _grid->Chunks()) {
        if (!chunk->ContainsSpawnArea(groupId)) continue;
        for (const auto& address : chunk->CellAddress()) {
            IGridCell* cell = _grid->GetCell(address[0], address[1]);
            const float distance = SquaredLength(cell->Position() - from);
            if (!cell->HasSpawnSegments(groupId) || distance >= nearest) continue;
            nearest = distance;
            found = cell;
        }
    }
    return found;
}

}  // namespace game
