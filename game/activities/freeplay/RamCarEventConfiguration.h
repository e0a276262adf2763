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
    std::vector<UnitBlueprintConfig> units;  // in the order in which they are seated

    DESCRIBED(CarWithPassengers)
};
/// An event of the free play: cars come and ram the player's.
struct RamCarEventConfiguration : AbstractFreePlayEventConfiguration {
    std::span<const CarWithPassengers> GetCarWithPassengers(int crimeStars) const;

    std::vector<CarWithPassengers> carWithPassengers;
    std::vector<std::vector<CarWithPassengers>>
        carWithPassengersForCops;                         // instead, with more wanted stars than the index
    float playerInVehicleTime = 0;                        // seconds in a vehicle before it begins
    float waitSearchIntersectionTime = 0;                 // seconds for which a crossing ahead is sought
    int intersectionWithRoads = 4;                        // of at least so many roads
    Vector2 minMaxPlayerDistanceToIntersection{15, 100};  // m
    float leaveCarSpeed = 0;                              // a car lets its people out only below it …
    float leaveDistanceToPlayer = 0;                      // … and so near to the player …
    float timeToLeaveCar = 0;                             // … after so many seconds
    float distanceToUnitsForDespawn = 0;                  // farther away, they are left behind
    float timeToDespawn = 0;                              // seconds that the player may stay away after a ram
    float timeToDespawnWithoutRam = 0;                    // seconds without one, then it is over

    DESCRIBED(RamCarEventConfiguration)
};

}  // namespace game
