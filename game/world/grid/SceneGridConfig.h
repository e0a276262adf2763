/*
 * Holds the grid's settings and the interface that offers two of them at run time, together with a
 * switch for ticking that the config doesn't contain.
 */
#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct SceneGridConfig {
    // Must be set above 0, otherwise building the SceneGrid throws.
    float CellSize = 0;              // m
    float ChunkSize = 0;             // m, for building the grid
    float ActivateCellDistance = 0;  // m
    bool ShufflePerimeterCells = false;

    DESCRIBED(SceneGridConfig)
};
class ISceneGridConfiguration {
public:
    virtual ~ISceneGridConfiguration() = default;
    virtual float CellSize() const = 0;
    virtual bool DisableTick() const = 0;
    virtual void SetDisableTick(bool disable) = 0;
    virtual bool ShufflePerimeterCells() const = 0;
};

}  // namespace game
