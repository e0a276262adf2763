#pragma once
#include <span>

#include "engine/container/Implements.h"
#include "game/city/crowd/StreetUnits.h"
#include "game/units/factory/BaseNpcBlueprint.h"

namespace game {

class ICarAI;
class ICityCrowdConfiguration;
class ISpawnAreaSegment;
class IUnit;
class IUnitFactory;
class IWorldAreaStorage;

class ICityCrowdSpawner : public IStreetUnitSpawner {
public:
    using IStreetUnitSpawner::TrySpawn;
    virtual IUnit* TrySpawn(ICarAI* car) = 0;  // its driver
};

/// Creates people who fit the district, or the car they drive.
class CityCrowdSpawner final : public Implements<ICityCrowdSpawner> {
public:
    CityCrowdSpawner(IUnitFactory* unitFactory, ICityCrowdConfiguration* configuration,
                     IWorldAreaStorage* worldAreaStorage);
    IUnit* TrySpawn(const ISpawnAreaSegment& spawnSegment, bool isCovered) override;
    IUnit* TrySpawn(ICarAI* car) override;
    void Return(IUnit* unit) override;

private:
    IUnit* Spawn(std::span<const UnitBlueprintConfig> units, Vector3 position, Quaternion rotation);
    std::span<const UnitBlueprintConfig> UnitsAt(Vector3 position) const;

    IUnitFactory* _unitFactory;
    ICityCrowdConfiguration* _configuration;
    IWorldAreaStorage* _worldAreaStorage;
    BaseNpcBlueprint _npcBlueprint;  // shared by all of them
};

}  // namespace game
