#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class IPoliceSystemConfigurations;

class IPoliceSpawnPointsProvider {
public:
    virtual ~IPoliceSpawnPointsProvider() = default;
    /// Appends so many places round the player's back, or as many as there are.
    virtual void WritePositionsForUnits(std::vector<Vector3>& availablePositions, int points) = 0;
    virtual void WritePositionsForCars(std::vector<Vector3>& availablePositions, int spawnCarsAmount) = 0;
};

/// Looks in a fan of directions for a long free way, and takes the best of them first.
struct PoliceSpawnPositionUtility {
    static constexpr float CarRadius = 3.6f;

    static void FillAvailableUnitsSpawnPoints(std::vector<Vector3>& availablePositions, Vector3 playerPosition,
                                              Vector3 playerBackDirection, float playerHeight, int pointsAmount,
                                              const IPoliceSystemConfigurations& configurations,
                                              std::uint32_t environmentLayers);
};

}  // namespace game
