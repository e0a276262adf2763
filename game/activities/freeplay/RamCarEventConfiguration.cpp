#include "game/activities/freeplay/RamCarEventConfiguration.h"

#include <algorithm>

#include "game/vehicles/CarConfiguration.h"

namespace game {

DESCRIBE(CarWithPassengers, Car, units)
DESCRIBE_DERIVED(RamCarEventConfiguration, AbstractFreePlayEventConfiguration, carWithPassengers,
                 carWithPassengersForCops, playerInVehicleTime, waitSearchIntersectionTime, intersectionWithRoads,
                 minMaxPlayerDistanceToIntersection, leaveCarSpeed, leaveDistanceToPlayer, timeToLeaveCar,
                 distanceToUnitsForDespawn, timeToDespawn, timeToDespawnWithoutRam)

std::span<const CarWithPassengers> RamCarEventConfiguration::GetCarWithPassengers(int crimeStars) const {
    const std::vector<CarWithPassengers>* chosen = &carWithPassengers;
    int count = std::min(static_cast<int>(carWithPassengersForCops.size()), crimeStars);
    for (int i = 0; i < count; ++i) {
        const std::vector<CarWithPassengers>& set = carWithPassengersForCops[static_cast<std::size_t>(i)];
        if (!set.empty()) {
            chosen = &set;
        }
    }
    return *chosen;
}

}  // namespace game
