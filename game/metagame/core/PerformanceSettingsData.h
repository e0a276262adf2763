#pragma once
#include <set>
#include <string>
#include <vector>

#include "game/metagame/core/QualityLevel.h"

namespace game {

struct DynamicObjectsConfig;

/// How the game runs right now: the settings of one quality level, some already taken from the next.
struct PerformanceSettingsData {
    explicit PerformanceSettingsData(const std::vector<std::string>& activeShaders)
        : ActiveShaders(activeShaders.begin(), activeShaders.end()) {}

    Framerate UIFramerate{};
    Framerate BattleFramerate{};
    int EngineQualityLevel = 0;
    std::set<std::string> ActiveShaders;
    float ResolutionScale = 0;
    float LodBias = 0;
    float FixedTimestep = 0;  // s
    int TextureQuality = 0;
    int TargetSlowFrameRation = 0;   // frames per second; anything below counts as slow
    float SFRThreshold = 0;          // 0 to 1
    float SFRLowerLimit = 0;         // 0 to 1
    float ActivateCellDistance = 0;  // m
    DynamicObjectsConfig* DynamicObjectConfig = nullptr;
    bool IsUnitObstacleAvoidanceActive = false;
    int MaxPropsLodLevel = 0;
    int MaxLodLevel = 0;
};

}  // namespace game
