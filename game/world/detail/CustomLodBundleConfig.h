#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct CustomLodGridConfig {
    int maxCellUpdatesAtFrame = 0;  // 0 or less: no limit
    Vector2 mapCenter{0};           // x and z of the world
    float gridCeilSize = 0;         // edge of a cell, metres
    Vector2 gridSize{0};            // m
    int totalCeilAmount = 0;

    DESCRIBED(CustomLodGridConfig)
};
struct CustomLodLevelConfig {
    std::vector<float> lodDistanceThreshold;  // m, ascending

    DESCRIBED(CustomLodLevelConfig)
};
struct CustomLodConfig {
    CustomLodGridConfig gridConfig;
    CustomLodLevelConfig lodLevelConfig;

    DESCRIBED(CustomLodConfig)
};
struct CustomLodBundleConfig {
    CustomLodConfig defaultConfig;
    CustomLodConfig dynamicObjectsConfig;
    CustomLodConfig missionsLodConfig;

    DESCRIBED(CustomLodBundleConfig)
};

}  // namespace game
