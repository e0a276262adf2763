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

/// Helpers for the car that a stage is about.
struct MissionCar {
    static std::string Label(const MissionEntityId& id);  // for authoring tools
    static CarMissionEntity& Get(IMissionEntityProvider& entityProvider, const MissionEntityId& id);  // throws if none
    static IVehicle* VehicleOf(const CarMissionEntity& car);
    /// Removes any car that traffic has parked there.
    static void PlaceAt(CarMissionEntity& car, const MissionPointConfig& point, ICarTrafficService& traffic);
    static bool IsPlayerIn(const IUnit& player, const IVehicle* vehicle);
};

}  // namespace game
