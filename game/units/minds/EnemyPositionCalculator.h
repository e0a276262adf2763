#pragma once
#include <optional>

#include "engine/base/Vector.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class IUnitAreaRepository;

/// Finds places with a clear line of fire to an enemy. Ranges are distances from the enemy in metres.
class EnemyPositionCalculator {
public:
    EnemyPositionCalculator(std::uint32_t environmentLayers, const IUnitAreaRepository* unitAreaRepository)
        : _environmentLayers(environmentLayers), _unitAreaRepository(unitAreaRepository) {}

    /// The first free place around the enemy, starting on the NPC's own side.
    std::optional<Vector3> TryGetClosestUncoveredShootPosition(int memoryHash, Vector3 shootTarget,
                                                               Vector3 currentPosition, Vector2 shootRange,
                                                               const Transform* enemy) const;
    bool IsCurrentPositionUncovered(int memoryHash, Vector3 shootTarget, Vector3 currentPosition, Vector2 shootRange,
                                    const Transform* parent) const;

private:
    std::uint32_t _environmentLayers;
    const IUnitAreaRepository* _unitAreaRepository;
};

}  // namespace game
