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
    /// Appends this many places behind the player, or as many as there are.
    virtual void WritePositionsForUnits(std::vector<Vector3>& availablePositions, int points) = 0;
    virtual void WritePositionsForCars(std::vector<Vector3>& availablePositions, int spawnCarsAmount) = 0;
};

/// Searches a fan of directions for long free lines, and uses the best ones first.
struct PoliceSpawnPositionUtility {
    static constexpr float CarRadius = 3.6f;

    static void FillAvailableUnitsSpawnPoints(std::vector<Vector3>& availablePositions, Vector3 playerPosition,
                                              Vector3 playerBackDirection, float playerHeight, int pointsAmount,
                                              const IPoliceSystemConfigurations& configurations,
                                              std::uint32_t environmentLayers);
};

}  // namespace game
