/*
 * Tracks which dynamic objects are in one square of the map, how many there are per group, and
 * where each group can spawn. Adding and removing keep the object list and the counts in step, and
 * a change of state is passed on to the objects present. The cell holds plain pointers to the
 * objects but shares ownership of the spawn segments.
 */
#include "game/world/grid/GridCell.h"

#include <algorithm>
#include <utility>

#include "engine/loop/Clock.h"
#include "game/common/grid/IDynamicObject.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/common/grid/ISpawnAreaSegment.h"

namespace game {
namespace {

/// People who can be hired on the street use the same places as everyone else.
const DynamicObjectGroupId& PlacesOf(const DynamicObjectGroupId& groupId) {
    // Applies to spawn places only; the two groups are still counted separately.
    return groupId == SceneGridUtility::ProstituteDynamicObjectGroup ? SceneGridUtility::NpcDynamicObjectGroup
                                                                     : groupId;
}
template <class List> auto FindGroup(List& list, const DynamicObjectGroupId& groupId) {
    return std::find_if(list.begin(), list.end(), [&](const auto& entry) { return entry.first == groupId; });
}

}  // namespace

GridCell::GridCell(std::string id, Vector3 corner, float size)
    : _id(std::move(id)), _centerPosition(corner + Vector3{size / 2}), _rect{{corner.x, corner.z}, {size, size}} {}

void GridCell::SetState(GridCellState state) {
    // Setting the same state again notifies nobody.
    if (_state == state) return;
    _state = state;
    // Goes by index so that an object added during a call doesn't break the loop; it is then told
    // the state too.
    for (std::size_t i = 0; i < _dynamicObjects.size(); ++i) _dynamicObjects[i]->CellSetState(state);
}

// Locked up to and including the unlock time: LockCell(5) at 10 s holds through 15 s. A later call
// replaces the time, even with an earlier one.
bool GridCell::IsLocked() const { return _unlockTime >= Clock::Time(); }
void GridCell::LockCell(float cooldown) { _unlockTime = Clock::Time() + cooldown; }

void GridCell::Leave() {
    // The list is emptied first, so a RemoveDynamicObject() call made from MoveToCell() finds
    // nothing and can't disturb this loop.
    for (IDynamicObject* object : std::exchange(_dynamicObjects, {})) object->MoveToCell(nullptr);
}
void GridCell::Reset() {
    Leave();
    // Removals during Leave() return before counting down, so the counts are cleared here. Spawn
    // segments are kept.
    _groupsOccupancy.clear();
    _state = GridCellState::Disabled;
}

void GridCell::AddSpawnSegment(const DynamicObjectGroupId& groupId, std::shared_ptr<ISpawnAreaSegment> segment) {
    auto group = FindGroup(_spawnSegments, groupId);
    // Inserting can move the entries, so the iterator is replaced by the returned one.
    if (group == _spawnSegments.end()) group = _spawnSegments.insert(group, {groupId, {}});
    group->second.push_back(std::move(segment));
}
const GridCell::Segments* GridCell::Find(const DynamicObjectGroupId& groupId) const {
    const auto group = FindGroup(_spawnSegments, PlacesOf(groupId));
    return group == _spawnSegments.end() ? nullptr : &group->second;
}
// The span looks into the cell's own list, so adding a segment to the cell may invalidate it.
std::span<const std::shared_ptr<ISpawnAreaSegment>> GridCell::TryGetSpawnSegment(
    const DynamicObjectGroupId& groupId) const {
    const Segments* segments = Find(groupId);
    return segments == nullptr ? std::span<const std::shared_ptr<ISpawnAreaSegment>>{} : *segments;
}
// A group is created together with its first segment, so its presence means there is at least one.
bool GridCell::HasSpawnSegments(const DynamicObjectGroupId& groupId) const { return Find(groupId) != nullptr; }

int GridCell::GetDynamicObjectsAmount(const DynamicObjectGroupId& groupId) const {
    const auto group = FindGroup(_groupsOccupancy, groupId);
    return group == _groupsOccupancy.end() ? 0 : group->second;
}
void GridCell::AddDynamicObject(const DynamicObjectGroupId& groupId, IDynamicObject* dynamicObject) {
    // Duplicates aren't checked: an object added twice is listed and counted twice.
    _dynamicObjects.push_back(dynamicObject);
    const auto group = FindGroup(_groupsOccupancy, groupId);
    if (group == _groupsOccupancy.end()) {
        _groupsOccupancy.emplace_back(groupId, 1);
    } else {
        ++group->second;
    }
}
void GridCell::RemoveDynamicObject(const DynamicObjectGroupId& groupId, IDynamicObject* dynamicObject) {
    const auto found = std::find(_dynamicObjects.begin(), _dynamicObjects.end(), dynamicObject);
    if (found == _dynamicObjects.end()) return;  // it belongs to a previous grid and is no longer counted
    _dynamicObjects.erase(found);
    // The group must be the one used for adding, or the wrong count drops. An entry that reaches 0
    // stays in the list.
    if (const auto group = FindGroup(_groupsOccupancy, groupId); group != _groupsOccupancy.end()) --group->second;
}

}  // namespace game
