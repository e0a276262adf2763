/*
 * Holds the settings of analytics events; skill and button tracking are off until their records
 * enable them.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct GoodPerformanceDetectedEventConfig {
    int CampignLevel = 0;
    int SlowFramRatioMax = 0;  // %

    DESCRIBED(GoodPerformanceDetectedEventConfig)
};
struct AnalyticsConfig {
    // The type needs its namespace because the member has the same name and would hide it.
    game::GoodPerformanceDetectedEventConfig GoodPerformanceDetectedEventConfig;

    DESCRIBED(AnalyticsConfig)
};

struct PlayerSkillsAnalyticConfig {
    bool IsEnabled = false;
    std::vector<std::string> SkillKeys;

    DESCRIBED(PlayerSkillsAnalyticConfig)
};
struct UiInputAnalyticConfig {
    bool IsEnabled = false;
    std::vector<std::string> ButtonNames;

    DESCRIBED(UiInputAnalyticConfig)
};

}  // namespace game
