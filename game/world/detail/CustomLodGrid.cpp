/*
 * Keeps one level of detail per map cell and passes changes on to the observers in it.
 * Registration puts an observer in the cell under its position and tells it the level at once.
 * Each anchor update first continues the oldest queued work, then queues more if the anchor has
 * entered another cell. Levels are measured from the latest anchor position, while the range of
 * cells in a work stays as it was when queued.
 */
#include "game/world/detail/CustomLodGrid.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Geometry.h"
#include "game/world/detail/CustomLodConfigurations.h"

namespace game {

CustomLodGrid::CustomLodGrid(const CustomLodGridConfigurations& configurations)
    : _gridResolution(configurations.GridResolution()),
      _gridOrigin(configurations.GridOrigin()),
      _cellSize(configurations.CellSize()),
      _updateLodLevelRadius(configurations.UpdateLodLevelRadius()),
      _maxCellUpdatesAtFrame(configurations.MaxCellUpdatesAtFrame()),
      _lodLevelResolver(configurations.GetLodLevelResolver()) {
    // The y index runs fastest, which must match the index formula in Cell(). Cells start at the
    // farthest level.
    for (int x = 0; x < _gridResolution[0]; ++x) {
        for (int y = 0; y < _gridResolution[1]; ++y) {
            const Vector2 place{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
            _grid.push_back({_gridOrigin + place * _cellSize, {}, _lodLevelResolver->MaxLodLevel()});
        }
    }
}

bool CustomLodGrid::IsValid(std::array<int, 2> index) const {
    return index[0] >= 0 && index[0] < _gridResolution[0] && index[1] >= 0 && index[1] < _gridResolution[1];
}
CustomLodGrid::LodGridCell& CustomLodGrid::Cell(std::array<int, 2> index) {
    return _grid[static_cast<std::size_t>(index[0] * _gridResolution[1] + index[1])];
}
// Rounds down rather than towards zero, so a place of -0.5 becomes -1 and isn't taken for cell 0.
// The index is written even when the result is false.
bool CustomLodGrid::TryGetCellIndex(Vector2 position, std::array<int, 2>& index) const {
    const Vector2 place = (position - _gridOrigin) / _cellSize;
    index = {static_cast<int>(std::floor(place.x)), static_cast<int>(std::floor(place.y))};
    return IsValid(index);
}

// ---- observers

bool CustomLodGrid::TryRegister(ICustomLodObserver* observer, std::array<int, 2>& cellAddress) {
    const Vector3 position = observer->Position();
    if (!TryGetCellIndex(OnGround(position), cellAddress)) return false;
    LodGridCell& cell = Cell(cellAddress);
    // Empty distant cells may hold an old level, so it is refreshed first. The newcomer is added
    // afterwards and so gets SetLod() once, not twice.
    UpdateLodLevel(cell);
    cell.Observers.push_back(observer);
    observer->SetLod(cell.LodLevel);
    return true;
}
void CustomLodGrid::Unregister(ICustomLodObserver* observer) {
    // Relies on the address the observer reports, so it must still be the cell it was registered
    // in. An observer that isn't in that cell's list is ignored.
    const std::array<int, 2> address = observer->Address();
    if (!IsValid(address)) {
        throw InvalidOperationError(
            Format("Attempt to remove LodObserver from ({0}, {1}) which not valid", address[0], address[1]));
    }
    auto& observers = Cell(address).Observers;
    const auto found = std::find(observers.begin(), observers.end(), observer);
    if (found != observers.end()) observers.erase(found);
}

void CustomLodGrid::UpdateLodLevel(LodGridCell& cell) {
    const int level = _lodLevelResolver->GetLodLevel(SquaredLength(cell.Center - _lastAnchorPosition));
    if (cell.LodLevel == level) return;
    cell.LodLevel = level;
    // Goes by index and reads the size again each time, because SetLod() may switch objects on and
    // so add observers to this list.
    for (std::size_t i = 0; i < cell.Observers.size(); ++i) cell.Observers[i]->SetLod(level);
}

// ---- the camera moves

void CustomLodGrid::UpdateAnchorPosition(Vector2 anchorPosition) {
    _lastAnchorPosition = anchorPosition;
    if (!_workSet.empty() && PerformWork(_workSet.front())) _workSet.pop_front();

    std::array<int, 2> cell;
    // The result is ignored on purpose: an index outside the map still shows that the anchor
    // changed cells.
    TryGetCellIndex(anchorPosition, cell);
    const std::array<int, 2> last = std::exchange(_currentAnchorCellIndex, cell);
    if (cell == last) return;
    const bool isFirst = last == std::array{-1, -1};
    // A step to a neighbouring cell, diagonals included, needs only the surroundings. From (5, 5),
    // (6, 6) is a step but (7, 5) is a jump, which updates the whole grid.
    const bool isJump = std::abs(cell[0] - last[0]) >= 2 || std::abs(cell[1] - last[1]) >= 2;
    _workSet.push_back(CreateUpdateLodLevelWork(isFirst || isJump));
}

CustomLodGrid::UpdateCustomLodWork CustomLodGrid::CreateUpdateLodLevelWork(bool updateAll) const {
    UpdateCustomLodWork work{updateAll, _currentAnchorCellIndex, {0, 0}, {}, 0};
    for (std::size_t axis = 0; axis < 2; ++axis) {
        work.Last[axis] = _gridResolution[axis] - 1;
        if (updateAll) continue;
        // Clips the square to the grid: centre 3 and radius 5 give 0 to 8 at most.
        work.First[axis] = std::max(0, work.Center[axis] - _updateLodLevelRadius);
        work.Last[axis] = std::min(work.Last[axis], work.Center[axis] + _updateLodLevelRadius);
    }
    return work;
}
/// Updates as many cells as allowed per frame. True: finished.
bool CustomLodGrid::PerformWork(UpdateCustomLodWork& work) {
    const int height = work.Last[1] - work.First[1] + 1;
    // If the centre is far outside, the clipped range can be empty with Last below First. The
    // check keeps two negative sides from giving a positive count, and the loop from dividing by
    // zero.
    const int cells = height <= 0 ? 0 : (work.Last[0] - work.First[0] + 1) * height;
    const int end = _maxCellUpdatesAtFrame > 0 ? std::min(cells, work.Progress + _maxCellUpdatesAtFrame) : cells;
    for (; work.Progress < end; ++work.Progress) {
        // Progress counts down one column after another: with a height of 3, step 4 is the second
        // column, second row.
        const int x = work.First[0] + work.Progress / height, y = work.First[1] + work.Progress % height;
        const int dx = x - work.Center[0], dy = y - work.Center[1];
        LodGridCell& cell = Cell({x, y});
        const bool isNear = dx * dx + dy * dy <= _updateLodLevelRadius * _updateLodLevelRadius;
        // Empty cells in the corners of the square can wait, since TryRegister() refreshes a cell
        // before use.
        if (work.UpdateAll || isNear || !cell.Observers.empty()) UpdateLodLevel(cell);
    }
    return work.Progress >= cells;
}

}  // namespace game
