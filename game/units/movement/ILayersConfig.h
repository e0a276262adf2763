#pragma once
#include <cstdint>

namespace game {

/// Layer masks used by units.
class ILayersConfig {
public:
    virtual ~ILayersConfig() = default;
    virtual std::uint32_t CollisionLayer() const = 0;
    virtual std::uint32_t WalkableLayer() const = 0;
    virtual std::uint32_t NotFlyableLayer() const = 0;
    virtual std::uint32_t NotSyncPositionSurfacesLayer() const = 0;
    virtual std::uint32_t ObstacleLayer() const = 0;
};

}  // namespace game
