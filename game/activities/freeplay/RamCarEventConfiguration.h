#pragma once
#include <span>
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/activities/freeplay/FreePlayEventsConfig.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {
using namespace engine;

struct CarConfiguration;

struct CarWithPassengers {
    const CarConfiguration* Car = nullptr;
    std::vector<UnitBlueprintConfig> units;  // in the order of their seats

    DESCRIBED(CarWithPassengers)
};
/// An event of the free play: cars come and ram the player's car.
struct RamCarEventConfiguration : AbstractFreePlayEventConfiguration {
    std::span<const CarWithPassengers> GetCarWithPassengers(int crimeStars) const;

    std::vector<CarWithPassengers> carWithPassengers;
    std::vector<std::vector<CarWithPassengers>>
        carWithPassengersForCops;                         // used instead if there are more wanted stars than the index
    float playerInVehicleTime = 0;                        // seconds in a vehicle before it begins
    float waitSearchIntersectionTime = 0;                 // seconds for which it searches for a crossing ahead
    int intersectionWithRoads = 4;                        // the crossing has at least this many roads
    Vector2 minMaxPlayerDistanceToIntersection{15, 100};  // m
    float leaveCarSpeed = 0;                              // the people leave a car only below this speed …
    float leaveDistanceToPlayer = 0;                      // … so near to the player …
    float timeToLeaveCar = 0;                             // … and after so many seconds
    float distanceToUnitsForDespawn = 0;                  // they are removed farther away than this
    float timeToDespawn = 0;                              // seconds that the player may stay away after a collision
    float timeToDespawnWithoutRam = 0;                    // seconds without a collision until it is over

    DESCRIBED(RamCarEventConfiguration)
};

}  // namespace game
