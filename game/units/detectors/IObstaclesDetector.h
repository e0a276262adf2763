#pragma once
#include <cstdint>

#include "engine/base/Vector.h"

namespace engine {
struct RayHit;
}

namespace game {
using namespace engine;

/// Checks a unit's surroundings.
class IObstaclesDetector {
public:
    virtual ~IObstaclesDetector() = default;
    virtual bool HasRayHit(Vector3 origin, Vector3 direction, float rayLength, std::uint32_t layerMask) = 0;
    virtual bool HasRayHit(Vector3 origin, Vector3 direction, float rayLength, std::uint32_t layerMask,
                           RayHit& hit) = 0;
    virtual bool HasRayHit(Vector3 origin, Vector3 direction, float rayLength, RayHit& hit) = 0;  // only hits walls
    virtual bool HasWallForward(float distance, float minimalHeight, RayHit& wallHit) = 0;
    virtual bool TryGetWallEnd(const RayHit& wallStart, float maxWallThickness, RayHit& wallEnd) = 0;
};

}  // namespace game
