#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "game/metagame/core/QualityLevel.h"

namespace game {

struct DynamicObjectsConfig;

/// How the game runs at one quality level.
struct PerformanceSettingsConfig {
    game::QualityLevel QualityLevel = game::QualityLevel::ExtraLow;
    Framerate UIFramerate{};
    Framerate BattleFramerate{};
    int EngineQualityLevel = 0;
    std::vector<std::string> ActiveShaders;
    float ResolutionScale = 1;
    float LodBias = 0;
    float FixedTimestep = 0;  // s
    int TextureQuality = 0;
    int TargetSFR = 0;               // frames per second; anything below counts as slow
    float SFRThreshold = 0;          // 0 to 1
    float SFRLowerLimit = 0;         // 0 to 1
    float ActivateCellDistance = 0;  // m
    game::DynamicObjectsConfig* DynamicObjectsConfig = nullptr;
    bool IsUnitObstacleAvoidanceActive = false;
    int MaxPropsLodLevel = 0;
    int MaxLodLevel = 0;

    DESCRIBED(PerformanceSettingsConfig)
};

/// The steps from one quality level to the next, in order; each occurs at most once.
struct QualityTransitionSet {
    std::vector<PerformanceSettingsParameter> Transition;

    DESCRIBED(QualityTransitionSet)
};

/// The quality index counts these steps through all levels: level 0, each parameter of its transition, level 1, …
struct QualitySettingsConfig {
    int MaxQualityIndex() const;
    QualityLevel GetQuality(int qualityIndex) const;
    /// The level, and the parameters that are already at the next one.
    std::pair<QualityLevel, OrderedMap<PerformanceSettingsParameter, QualityLevel>> ConvertToQuality(
        int qualityIndex) const;
    int ConvertToQualityIndex(QualityLevel qualityLevel) const;
    const PerformanceSettingsConfig& GetPerformanceSettingsConfig(QualityLevel qualityLevel) const;

    bool IsQualityLevelControlEnabled = false;  // without it, medium for every device
    QualityLevel MinimalQualityLevel = QualityLevel::ExtraLow;
    QualityLevel QualityLevelWithoutGraphicsCard = QualityLevel::Low;  // the highest, where the processor draws
    std::vector<int> PerformanceScoreThresholds{30, 100};
    std::vector<int> RamThresholds{3100, 5100};  // MB, ascending
    std::vector<PerformanceSettingsConfig> PerformanceSettingsSet;
    std::vector<QualityTransitionSet> QualityLevelTransition;  // from level i to i + 1

    DESCRIBED(QualitySettingsConfig)
};

}  // namespace game
