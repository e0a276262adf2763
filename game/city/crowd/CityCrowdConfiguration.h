#pragma once
#include <span>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/common/Ids.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {
using namespace engine;

struct CarConfiguration;
class ICarAI;

class ICityCrowdConfiguration {
public:
    virtual ~ICityCrowdConfiguration() = default;
    virtual std::span<const UnitBlueprintConfig> Units() const = 0;
    virtual std::span<const UnitBlueprintConfig> GetForAreaOrDefault(const WorldAreaId& areaId) const = 0;
    virtual std::span<const UnitBlueprintConfig> GetForVehicleOrDefault(const ICarAI& car) const = 0;
};
struct CityCrowdConfiguration : ICityCrowdConfiguration {
    using Implemented = InterfaceList<ICityCrowdConfiguration>;
    std::span<const UnitBlueprintConfig> Units() const override { return unitConfigSet; }
    std::span<const UnitBlueprintConfig> GetForAreaOrDefault(const WorldAreaId& areaId) const override;
    std::span<const UnitBlueprintConfig> GetForVehicleOrDefault(const ICarAI& car) const override;

    std::vector<UnitBlueprintConfig> unitConfigSet;
    OrderedMap<WorldAreaId, std::vector<UnitBlueprintConfig>> areaDependantUnitSet;
    OrderedMap<const CarConfiguration*, std::vector<UnitBlueprintConfig>> vehicleDependantUnitSet;  // drivers

    DESCRIBED(CityCrowdConfiguration)
};

}  // namespace game
