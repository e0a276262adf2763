/*
 * Defines the scale of quality levels, the frame rates and the keys for single performance
 * settings.
 */
#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

// Must stay consecutive and ascending: QualityLevelUtility steps by adding or subtracting 1, so
// Medium (2) leads to High (3) or Low (1).
enum class QualityLevel { ExtraLow = 0, Low = 1, Medium = 2, High = 3 };
DESCRIBE_ENUM(QualityLevel, ExtraLow, Low, Medium, High)

/// Frames a second.
enum class Framerate { Low = 30, Medium = 45, High = 60 };
DESCRIBE_ENUM(Framerate, Low, Medium, High)

/// Settings that can be one level ahead of the rest.
enum class PerformanceSettingsParameter {
    // Starts at 1, so a zero-initialised value names no parameter.
    EngineQualityLevel = 1,
    ResolutionScale = 2,
    LodBias = 3,
    FixedTimestep = 4,
    TextureQuality = 5,
    ActivateCellDistance = 6,
    IsUnitObstacleAvoidanceActive = 7,
    MaxPropsLodLevel = 8,
    DynamicObjectsConfig = 9,
    MaxLodLevel = 10,
};
DESCRIBE_ENUM(PerformanceSettingsParameter, EngineQualityLevel, ResolutionScale, LodBias, FixedTimestep, TextureQuality,
              ActivateCellDistance, IsUnitObstacleAvoidanceActive, MaxPropsLodLevel, DynamicObjectsConfig, MaxLodLevel)

}  // namespace game
