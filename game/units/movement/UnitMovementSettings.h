#pragma once
#include "game/units/movement/IUnitMovement.h"
#include "game/units/movement/MovementStats.h"

namespace game {

class UnitMovementSettings final : public IUnitMovementSettings {
public:
    explicit UnitMovementSettings(const ILayersConfig& layers)
        : _collisionLayer(layers.CollisionLayer()),
          _walkableLayer(layers.WalkableLayer()),
          _notFlyableLayer(layers.NotFlyableLayer()),
          _notSyncPositionSurfacesLayer(layers.NotSyncPositionSurfacesLayer()),
          _obstacleLayer(layers.ObstacleLayer()) {}
    const MovementStats& Stats() const override { return _stats; }
    void UpdateStats(const MovementStats& settings) override { _stats = settings; }
    std::uint32_t CollisionLayer() const override { return _collisionLayer; }
    std::uint32_t WalkableLayer() const override { return _walkableLayer; }
    std::uint32_t NotFlyableLayer() const override { return _notFlyableLayer; }
    std::uint32_t NotSyncPositionSurfacesLayer() const override { return _notSyncPositionSurfacesLayer; }
    std::uint32_t ObstacleLayer() const override { return _obstacleLayer; }

private:
    MovementStats _stats;
    std::uint32_t _collisionLayer, _walkableLayer, _notFlyableLayer, _notSyncPositionSurfacesLayer, _obstacleLayer;
};

}  // namespace game
