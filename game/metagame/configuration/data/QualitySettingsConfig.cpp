/*
 * Converts between a quality level and the finer quality index, and looks up the performance
 * settings of a level. Both directions walk `QualityLevelTransition` and must count alike: one
 * step for each parameter of a transition, and one more for arriving at the next level. With
 * transitions of 2 and 1 parameters, levels 0, 1 and 2 have the indices 0, 3 and 5.
 */
#include "game/metagame/configuration/data/QualitySettingsConfig.h"

#include <algorithm>

#include "game/metagame/configuration/ConfigurationLookup.h"
#include "game/metagame/configuration/data/DynamicObjectsConfig.h"

namespace game {

DESCRIBE(PerformanceSettingsConfig, QualityLevel, UIFramerate, BattleFramerate, EngineQualityLevel, ActiveShaders,
         ResolutionScale, LodBias, FixedTimestep, TextureQuality, TargetSFR, SFRThreshold, SFRLowerLimit,
         ActivateCellDistance, DynamicObjectsConfig, IsUnitObstacleAvoidanceActive, MaxPropsLodLevel, MaxLodLevel)
DESCRIBE(QualityTransitionSet, Transition)
DESCRIBE(QualitySettingsConfig, IsQualityLevelControlEnabled, MinimalQualityLevel, QualityLevelWithoutGraphicsCard,
         PerformanceScoreThresholds, RamThresholds, PerformanceSettingsSet, QualityLevelTransition)

int QualitySettingsConfig::MaxQualityIndex() const {
    // There is one level more than there are transitions, so their number is also the highest
    // level.
    return ConvertToQualityIndex(static_cast<QualityLevel>(QualityLevelTransition.size()));
}

int QualitySettingsConfig::ConvertToQualityIndex(QualityLevel qualityLevel) const {
    auto index = static_cast<std::size_t>(qualityLevel);
    std::size_t steps = index;
    // Adds the parameters of the transitions below this level. The smaller bound keeps a level
    // beyond the last transition from reading past the list.
    for (std::size_t i = 0; i < std::min(index, QualityLevelTransition.size()); ++i) {
        steps += QualityLevelTransition[i].Transition.size();
    }
    return static_cast<int>(steps);
}

QualityLevel QualitySettingsConfig::GetQuality(int qualityIndex) const { return ConvertToQuality(qualityIndex).first; }

std::pair<QualityLevel, OrderedMap<PerformanceSettingsParameter, QualityLevel>> QualitySettingsConfig::ConvertToQuality(
    int qualityIndex) const {
    int remaining = qualityIndex;
    int level = 0;
    for (const QualityTransitionSet& set : QualityLevelTransition) {
        // Arriving at a level costs a step of its own, except for level 0, where the count starts.
        if (level > 0) --remaining;
        OrderedMap<PerformanceSettingsParameter, QualityLevel> raised;
        auto next = set.Transition.begin();
        for (; remaining > 0 && next != set.Transition.end(); --remaining, ++next) {
            // Only the steps up to the index are visited, so a repeated parameter throws only once
            // the index reaches it.
            if (raised.Contains(*next)) {
                throw ArgumentError("An item with the same key has already been added. Key: " + NameOf(*next));
            }
            raised[*next] = static_cast<QualityLevel>(level + 1);
        }
        // The index is used up within this level. With transitions of 2 and 1 parameters, index 4
        // spends 2 steps on level 0, 1 on arriving at level 1 and 1 on its parameter, which gives
        // level 1 with that parameter at 2. Zero and negative indices end here at level 0 with
        // nothing raised.
        if (remaining <= 0) return {static_cast<QualityLevel>(level), raised};
        ++level;
    }
    // The highest level has no transition, so nothing is raised; indices above the maximum end
    // here as well.
    return {static_cast<QualityLevel>(level), {}};
}

const PerformanceSettingsConfig& QualitySettingsConfig::GetPerformanceSettingsConfig(QualityLevel qualityLevel) const {
    // Matches the level stored in the entry, not its position, so the set may be in any order.
    return FindSingle(
        PerformanceSettingsSet, [&](const auto& entry) { return entry.QualityLevel == qualityLevel; },
        "Can't find {0} with quality level {1}", "PerformanceSettingsConfig", NameOf(qualityLevel));
}

}  // namespace game
