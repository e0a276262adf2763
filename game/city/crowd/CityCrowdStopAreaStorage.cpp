#include "game/city/crowd/CityCrowdStopAreaStorage.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "game/common/Binding.h"

namespace game {

BINDING(CityCrowdStopAreaStorage) { builder.BindInterfacesTo<CityCrowdStopAreaStorage>(); }

bool SphereCrowdStopArea::Contains(Vector3 position) const { return Distance(_center, position) <= _radius; }

bool CityCrowdStopAreaStorage::Contains(Vector3 point) const {
    return std::any_of(_stopAreas.begin(), _stopAreas.end(), [&](const auto& area) { return area->Contains(point); });
}
void CityCrowdStopAreaStorage::AddStopArea(std::shared_ptr<ICityCrowdStopArea> area) {
    if (std::find(_stopAreas.begin(), _stopAreas.end(), area) == _stopAreas.end()) _stopAreas.push_back(area);
    _onAddStopArea(area.get());
}
void CityCrowdStopAreaStorage::Clear(ICityCrowdStopArea& area) {
    _onAddStopArea(&area);
    // People may have walked into the others since they were closed.
    for (const auto& closed : _stopAreas) _onAddStopArea(closed.get());
}
void CityCrowdStopAreaStorage::RemoveStopArea(ICityCrowdStopArea* area) {
    std::erase_if(_stopAreas, [&](const auto& each) { return each.get() == area; });
}
void CityCrowdStopAreaStorage::RemoveStopArea(const std::string& tag) {
    const auto area =
        std::find_if(_stopAreas.begin(), _stopAreas.end(), [&](const auto& each) { return each->Tag() == tag; });
    if (area != _stopAreas.end()) _stopAreas.erase(area);
}

}  // namespace game
