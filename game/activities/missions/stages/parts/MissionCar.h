#pragma once
#include <string>

#include "game/activities/missions/MissionIds.h"

namespace game {

class CarMissionEntity;
class ICarTrafficService;
class IMissionEntityProvider;
class IUnit;
class IVehicle;
struct MissionPointConfig;

/// The one car that a stage is about.
struct MissionCar {
    static std::string Label(const MissionEntityId& id);  // for authoring tools
    static CarMissionEntity& Get(IMissionEntityProvider& entityProvider, const MissionEntityId& id);  // or an error
    static IVehicle* VehicleOf(const CarMissionEntity& car);
    /// What the traffic has parked there goes.
    static void PlaceAt(CarMissionEntity& car, const MissionPointConfig& point, ICarTrafficService& traffic);
    static bool IsPlayerIn(const IUnit& player, const IVehicle* vehicle);
};

}  // namespace game
