#include "game/city/crowd/CityCrowdConfiguration.h"

#include "game/vehicles/CarConfiguration.h"
#include "game/vehicles/ICarAI.h"

namespace game {

DESCRIBE(CityCrowdConfiguration, unitConfigSet, areaDependantUnitSet, vehicleDependantUnitSet)

std::span<const UnitBlueprintConfig> CityCrowdConfiguration::GetForAreaOrDefault(const WorldAreaId& areaId) const {
    const std::vector<UnitBlueprintConfig>* own = areaDependantUnitSet.Find(areaId);
    return own ? *own : unitConfigSet;
}

std::span<const UnitBlueprintConfig> CityCrowdConfiguration::GetForVehicleOrDefault(const ICarAI& car) const {
    const std::vector<UnitBlueprintConfig>* own = vehicleDependantUnitSet.Find(car.Configuration());
    return own ? *own : unitConfigSet;
}

}  // namespace game
