#pragma once
#include <string>

#include "game/activities/missions/MissionIds.h"

namespace game {

class CarMissionEntity;
class IMissionEntityProvider;
class IUnit;
class IVehicle;
struct MissionPointConfig;

/// The one car that a stage is about.
struct MissionCar {
    static std::string Label(const MissionEntityId& id);  // for authoring tools
    static CarMissionEntity& Get(IMissionEntityProvider& entityProvider, const MissionEntityId& id);  // or an error
    static IVehicle* VehicleOf(const CarMissionEntity& car);
    static void PlaceAt(CarMissionEntity& car, const MissionPointConfig& point);
    static bool IsPlayerIn(const IUnit& player, const IVehicle* vehicle);
};

}  // namespace game
