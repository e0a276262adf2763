#pragma once
#include <array>
#include <cstdint>
#include <memory>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/render/Mesh.h"
#include "game/units/skills/search/MeshScanVolumeConfig.h"

namespace game {
using namespace engine;

class IUnitCondition;
struct TargetsSearchConfig;

enum class VolumeScanMethod { Mesh, Angle };
DESCRIBE_ENUM(VolumeScanMethod, Mesh, Angle)

struct AngleScanVolumeConfig {
    Vector2 availableDistance{0};   // minimum and maximum, metres
    float horizontalViewAngle = 0;  // degrees from the middle to one side
    float verticalViewAngle = 0;    // degrees from the middle to one side
    bool lookBehind = false;

    DESCRIBED(AngleScanVolumeConfig)
};
struct AngleScanVolumePreset {
    AngleScanVolumeConfig VolumeConfig;

    DESCRIBED(AngleScanVolumePreset)
};

/// How a skill looks for targets.
struct SearchUnitConfig {
    std::array<int, 2> targetsCount{};                     // minimum and maximum; minimum below 1: none needed
    std::shared_ptr<IUnitCondition> UnitConditions;        // for the searching unit, to search at all
    std::shared_ptr<IUnitCondition> UnitSearchConditions;  // for the searching unit, on each search; may be absent
    std::shared_ptr<IUnitCondition> TargetConditions;
    bool allowObstaclesBetween = false;
    bool useCustomObstaclesLayers = false;
    std::uint32_t obstaclesLayers = 0;
    bool allowUnitsInSearchArea = true;
    VolumeScanMethod scanMethod = VolumeScanMethod::Mesh;
    const game::AngleScanVolumePreset* AngleScanVolumePreset = nullptr;  // takes precedence over the method
    game::MeshScanVolumeConfig MeshScanVolumeConfig;
    game::AngleScanVolumeConfig AngleScanVolumeConfig;
    const TargetsSearchConfig* CustomSearchConfig = nullptr;  // nullptr: the default ranking

    DESCRIBED(SearchUnitConfig)
};

}  // namespace game
