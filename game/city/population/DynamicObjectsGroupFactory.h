#pragma once
#include "engine/container/Implements.h"
#include "game/city/population/IDynamicObjectsService.h"

namespace game {

class ICarTrafficService;
class ICityCrowdService;
class IDayNightCycle;
class IGameFeaturesConfiguration;
class INightButterflyConfiguration;
class INightButterflyService;

/// Makes the right kind of group, and adds amounts to its configuration that are defined elsewhere.
class DynamicObjectsGroupFactory final : public Implements<IDynamicObjectsGroupFactory> {
public:
    DynamicObjectsGroupFactory(IGameFeaturesConfiguration* gameFeaturesConfiguration,
                               IGridCellProvider* gridCellProvider, ICityCrowdService* cityCrowdService,
                               INightButterflyService* nightButterflyService,
                               INightButterflyConfiguration* nightButterflyConfiguration,
                               ICarTrafficService* carTrafficService, IDayNightCycle* dayNightCycle)
        : _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _gridCellProvider(gridCellProvider),
          _cityCrowdService(cityCrowdService),
          _nightButterflyService(nightButterflyService),
          _nightButterflyConfiguration(nightButterflyConfiguration),
          _carTrafficService(carTrafficService),
          _dayNightCycle(dayNightCycle) {}
    std::shared_ptr<IDynamicObjectsGroup> InstantiateGroup(DynamicObjectGroupConfig& config) override;

private:
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IGridCellProvider* _gridCellProvider;
    ICityCrowdService* _cityCrowdService;
    INightButterflyService* _nightButterflyService;
    INightButterflyConfiguration* _nightButterflyConfiguration;
    ICarTrafficService* _carTrafficService;
    IDayNightCycle* _dayNightCycle;
};

}  // namespace game
