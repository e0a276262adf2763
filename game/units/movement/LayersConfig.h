#pragma once
#include <cstdint>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/units/movement/ILayersConfig.h"

namespace game {
using namespace engine;

struct LayersConfig : ILayersConfig {
    using Implemented = InterfaceList<ILayersConfig>;

    std::uint32_t collisionLayer = 0;
    std::uint32_t walkableLayer = 0;
    std::uint32_t notFlyableLayer = 0;
    std::uint32_t notSyncPositionSurfacesLayer = 0;
    std::uint32_t obstacleLayer = 0;

    std::uint32_t CollisionLayer() const override { return collisionLayer; }
    std::uint32_t WalkableLayer() const override { return walkableLayer; }
    std::uint32_t NotFlyableLayer() const override { return notFlyableLayer; }
    std::uint32_t NotSyncPositionSurfacesLayer() const override { return notSyncPositionSurfacesLayer; }
    std::uint32_t ObstacleLayer() const override { return obstacleLayer; }

    DESCRIBED(LayersConfig)
};

}  // namespace game
