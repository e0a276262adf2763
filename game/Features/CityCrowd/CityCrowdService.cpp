#include "game/Features/CityCrowd/CityCrowdService.h"

#include <algorithm>

#include "game/Features/CityCrowd/CityCrowdSpawner.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/IUnit.h"

namespace game {

BINDING(CityCrowdService) { builder.BindInterfacesTo<CityCrowdService>(); }

void CityCrowdService::Initialize() {
    _stopAreaStorage->OnAddStopArea().Add({this, &CityCrowdService::RemoveNpcFromArea});
}
void CityCrowdService::Dispose() {
    _stopAreaStorage->OnAddStopArea().Remove({this, &CityCrowdService::RemoveNpcFromArea});
    _units.clear();
}

IUnit* CityCrowdService::TrySpawn(std::span<const std::shared_ptr<ISpawnAreaSegment>> spawnSegments) {
    for (const auto& segment : spawnSegments) {
        IUnit* unit = _spawner->TrySpawn(*segment);
        if (unit == nullptr) continue;
        Insert(unit);
        return unit;
    }
    return nullptr;
}
IUnit* CityCrowdService::TrySpawnDriver(ICarAI* car) { return _spawner->TrySpawn(car); }

void CityCrowdService::Insert(IUnit* unit) {
    std::erase_if(_units, [](const Ref<IUnit>& each) { return !each; });  // they went with their scene
    _units.emplace_back(unit);
    unit->SetIsActive(true);
}
void CityCrowdService::Remove(IUnit* unit) {
    const auto listed = std::find(_units.begin(), _units.end(), unit);
    if (listed != _units.end()) _units.erase(listed);
    _spawner->Return(unit);
}
void CityCrowdService::Clear() {
    for (std::size_t i = _units.size(); i-- > 0;) {
        if (IUnit* unit = _units[i].Get()) Remove(unit);
    }
    _units.clear();
}
void CityCrowdService::RemoveNpcFromArea(ICityCrowdStopArea* stopArea) {
    for (std::size_t i = _units.size(); i-- > 0;) {
        IUnit* unit = _units[i].Get();
        if (unit != nullptr && stopArea->Contains(unit->Body()->Position())) Remove(unit);
    }
}

}  // namespace game
