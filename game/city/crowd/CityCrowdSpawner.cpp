#include "game/city/crowd/CityCrowdSpawner.h"

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/scene/Transform.h"
#include "game/camera/PictureUtility.h"
#include "game/city/crowd/CityCrowdConfiguration.h"
#include "game/city/traffic/driving/CarState.h"
#include "game/common/Binding.h"
#include "game/common/grid/ISpawnAreaSegment.h"
#include "game/common/random/RandomUtility.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/NpcInitializeActions.h"
#include "game/units/minds/NpcNavmeshUtility.h"
#include "game/units/npc/ClosedGround.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/ICarAI.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"
#include "game/world/areas/IWorldArea.h"

namespace game {

BINDING(CityCrowdSpawner) { builder.BindInterfacesTo<CityCrowdSpawner>(); }

CityCrowdSpawner::CityCrowdSpawner(IUnitFactory* unitFactory, ICityCrowdConfiguration* configuration,
                                   IWorldAreaStorage* worldAreaStorage)
    : _unitFactory(unitFactory), _configuration(configuration), _worldAreaStorage(worldAreaStorage) {
    _npcBlueprint.AddAction(std::make_shared<EnableNpcInitializeAction>(true))
        .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true));
}

IUnit* CityCrowdSpawner::TrySpawn(const ISpawnAreaSegment& spawnSegment, bool isCovered) {
    const auto* segment = dynamic_cast<const NpcNavmeshSpawnAreaSegment*>(&spawnSegment);
    if (segment == nullptr) throw ArgumentOutOfRangeError("spawnSegment");
    const auto position =
        NpcNavmeshUtility::TryGetRandomWalkablePosition(segment->SquareCenter, Vector2{0}, segment->Radius);
    if (!position || ClosedGround::IsAt(*position)) return nullptr;  // a scene is about to show that place
    if (!isCovered && PictureUtility::IsPersonInPicture(*position)) return nullptr;
    const auto yaw = static_cast<float>(Random::Range(0, 360));
    return Spawn(UnitsAt(*position), *position, AngleAxis(yaw, {0, 1, 0}));
}
std::span<const UnitBlueprintConfig> CityCrowdSpawner::UnitsAt(Vector3 position) const {
    const IWorldArea* area = _worldAreaStorage->TryGetArea(position);
    return area == nullptr ? _configuration->Units() : _configuration->GetForAreaOrDefault(area->Id());
}

IUnit* CityCrowdSpawner::TrySpawn(ICarAI* car) {
    IVehicle* vehicle = car->State().CurrentCar;
    const Transform* door = vehicle->VehicleSeatSystem()->GetDriverPlace()->TakePlaceArea();
    IUnit* driver = Spawn(_configuration->GetForVehicleOrDefault(*car), door->Position(), Quaternion{1, 0, 0, 0});
    driver->State()->Attributes()->TryApply(UnitAttributesUtility::Invulnerable);
    UnitVehicleUtility::SitToVehicle(driver, vehicle, false);
    return driver;
}

IUnit* CityCrowdSpawner::Spawn(std::span<const UnitBlueprintConfig> units, Vector3 position, Quaternion rotation) {
    if (units.empty()) throw InvalidOperationError("The city's crowd has nobody in one of its lists");
    _npcBlueprint.SetUnit(Random::OneOf(units)).SetPositionAndRotation(position, rotation);
    return _unitFactory->SpawnNpc(_npcBlueprint);
}
void CityCrowdSpawner::Return(IUnit* unit) { _unitFactory->Return(unit); }

}  // namespace game
