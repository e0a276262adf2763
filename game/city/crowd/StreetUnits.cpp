#include "game/city/crowd/StreetUnits.h"

#include <algorithm>

#include "game/city/crowd/ICityCrowdService.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcLocalBlackboard.h"

namespace game {
namespace {

/// Hired companions stay.
bool HasLeader(const IUnit& unit) {
    const NpcController* npc = unit.NpcController();
    return npc != nullptr && npc->LocalBlackboard()->Leader.Value() != nullptr;
}

}  // namespace

void StreetUnits::Initialize() {
    _stopAreas = _stopAreaStorage->OnAddStopArea().Subscribe({this, &StreetUnits::RemoveFromArea});
}
void StreetUnits::Dispose() {
    _stopAreas.End();
    _units.clear();
}

IUnit* StreetUnits::TrySpawn(std::span<const std::shared_ptr<ISpawnAreaSegment>> spawnSegments, bool isCovered) {
    for (const auto& segment : spawnSegments) {
        IUnit* unit = _spawner->TrySpawn(*segment, isCovered);
        if (unit == nullptr) continue;
        Insert(unit);
        return unit;
    }
    return nullptr;
}

void StreetUnits::Insert(IUnit* unit) {
    std::erase_if(_units, [](const Ref<IUnit>& each) { return !each; });  // they disappeared with their scene
    _units.emplace_back(unit);
    unit->SetIsActive(true);
}
void StreetUnits::Release(IUnit* unit) {
    const auto listed = std::find(_units.begin(), _units.end(), unit);
    if (listed != _units.end()) _units.erase(listed);
}
void StreetUnits::Remove(IUnit* unit) {
    Release(unit);
    _spawner->Return(unit);
}
void StreetUnits::Clear() {
    for (std::size_t i = _units.size(); i-- > 0;) {
        if (IUnit* unit = _units[i].Get()) Remove(unit);
    }
    _units.clear();
}
void StreetUnits::RemoveFromArea(ICityCrowdStopArea* stopArea) {
    for (std::size_t i = _units.size(); i-- > 0;) {
        IUnit* unit = _units[i].Get();
        if (unit != nullptr && !HasLeader(*unit) && stopArea->Contains(unit->Body()->Position())) Remove(unit);
    }
}

}  // namespace game
