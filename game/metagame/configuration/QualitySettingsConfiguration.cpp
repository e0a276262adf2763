/*
 * Chooses a quality level from a device's memory or measured score, and builds the performance
 * settings for a level. Settings are put together in two passes: first the main level fills in
 * everything, then single parameters are replaced by those of other levels. Index conversions and
 * plain values are passed on from the QualitySettings record. The records of levels already asked
 * for come from a cache, not from the current configuration.
 */
#include "game/metagame/configuration/QualitySettingsConfiguration.h"

#include "engine/base/Errors.h"
#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/configuration/data/QualitySettingsConfig.h"

namespace game {

BINDING(QualitySettingsConfiguration) { builder.BindInterfacesTo<QualitySettingsConfiguration>(); }

namespace {

// Plain arithmetic with no range check: callers have to stop at the ends themselves, and
// neighbouring levels must differ by 1.
QualityLevel Next(QualityLevel level, int step) { return static_cast<QualityLevel>(static_cast<int>(level) + step); }

// Copies a single parameter and leaves the rest of the target alone, which is what lets levels be
// mixed. A new parameter needs a case here, or GetPerformanceSettings throws for any level as it
// goes through all the enum's values.
void Take(PerformanceSettingsParameter parameter, const PerformanceSettingsConfig& from, PerformanceSettingsData& to) {
    switch (parameter) {
        case PerformanceSettingsParameter::EngineQualityLevel:
            to.EngineQualityLevel = from.EngineQualityLevel;
            return;
        case PerformanceSettingsParameter::ResolutionScale:
            to.ResolutionScale = from.ResolutionScale;
            return;
        case PerformanceSettingsParameter::LodBias:
            to.LodBias = from.LodBias;
            return;
        case PerformanceSettingsParameter::FixedTimestep:
            to.FixedTimestep = from.FixedTimestep;
            return;
        case PerformanceSettingsParameter::TextureQuality:
            to.TextureQuality = from.TextureQuality;
            return;
        case PerformanceSettingsParameter::ActivateCellDistance:
            to.ActivateCellDistance = from.ActivateCellDistance;
            return;
        case PerformanceSettingsParameter::IsUnitObstacleAvoidanceActive:
            to.IsUnitObstacleAvoidanceActive = from.IsUnitObstacleAvoidanceActive;
            return;
        case PerformanceSettingsParameter::MaxPropsLodLevel:
            to.MaxPropsLodLevel = from.MaxPropsLodLevel;
            return;
        case PerformanceSettingsParameter::DynamicObjectsConfig:
            // The two sides spell this field differently.
            to.DynamicObjectConfig = from.DynamicObjectsConfig;
            return;
        case PerformanceSettingsParameter::MaxLodLevel:
            to.MaxLodLevel = from.MaxLodLevel;
            return;
    }
    throw ArgumentOutOfRangeError("There is no parameter " + std::to_string(static_cast<int>(parameter)), "parameter");
}

}  // namespace

int QualitySettingsConfiguration::MaxQualityIndex() const { return Config().QualitySettings->MaxQualityIndex(); }
QualityLevel QualitySettingsConfiguration::MinimalQualityLevel() const {
    return Config().QualitySettings->MinimalQualityLevel;
}
QualityLevel QualitySettingsConfiguration::QualityLevelWithoutGraphicsCard() const {
    return Config().QualitySettings->QualityLevelWithoutGraphicsCard;
}

// Starts at High and goes down a level for each threshold the memory falls short of, from the last
// threshold to the first, so they must be in ascending order. With thresholds 2000, 3000 and 4000,
// a device with 3500 misses only 4000 and ends one level below High. Without thresholds the result
// is High.
QualityLevel QualitySettingsConfiguration::CalculateQualityLevel(int systemRam) const {
    const QualitySettingsConfig& config = *Config().QualitySettings;
    // With the control switched off, neither the memory nor the minimal level matters.
    if (!config.IsQualityLevelControlEnabled) return QualityLevel::Medium;
    QualityLevel level = QualityLevel::High;
    for (auto threshold = config.RamThresholds.rbegin(); threshold != config.RamThresholds.rend(); ++threshold) {
        // Reaching a threshold exactly is enough to stop. The second test looks one step ahead, so
        // the level never drops below the configured minimum.
        if (systemRam >= *threshold || Next(level, -1) < config.MinimalQualityLevel) break;
        level = Next(level, -1);
    }
    return level;
}

// Works upwards from ExtraLow, one level for each threshold the score exceeds. A score equal to a
// threshold doesn't pass it: with 10, 20 and 30, a score of 20 passes only 10 and gives one level
// above ExtraLow. MinimalQualityLevel plays no part here.
QualityLevel QualitySettingsConfiguration::CalculateQualityLevel(float performanceScore) const {
    QualityLevel level = QualityLevel::ExtraLow;
    for (int threshold : Config().QualitySettings->PerformanceScoreThresholds) {
        // Thresholds beyond those needed to reach High are ignored.
        if (level == QualityLevel::High || static_cast<float>(threshold) >= performanceScore) break;
        level = Next(level, 1);
    }
    return level;
}

PerformanceSettingsData QualitySettingsConfiguration::GetPerformanceSettings(
    QualityLevel mainQualityLevel, const ParametersQuality& parametersQuality) {
    const PerformanceSettingsConfig& main = GetPerformanceSettingsConfig(mainQualityLevel);
    // The shaders and the frame rate values below follow the main level only: they aren't
    // parameters, so parametersQuality can't replace them.
    PerformanceSettingsData data(main.ActiveShaders);
    data.UIFramerate = main.UIFramerate;
    data.BattleFramerate = main.BattleFramerate;
    data.TargetSlowFrameRation = main.TargetSFR;
    data.SFRThreshold = main.SFRThreshold;
    data.SFRLowerLimit = main.SFRLowerLimit;
    for (const EnumValue& parameter : TypeOf<PerformanceSettingsParameter>().Values()) {
        Take(static_cast<PerformanceSettingsParameter>(parameter.Value), main, data);
    }
    // Has to come after the pass over the main level, which would otherwise overwrite these
    // values.
    for (const auto& [parameter, level] : parametersQuality.Items()) {
        Take(parameter, GetPerformanceSettingsConfig(level), data);
    }
    return data;
}

QualityLevel QualitySettingsConfiguration::GetQuality(int qualityIndex) const {
    return Config().QualitySettings->GetQuality(qualityIndex);
}
std::pair<QualityLevel, ParametersQuality> QualitySettingsConfiguration::ConvertToQuality(int qualityIndex) const {
    return Config().QualitySettings->ConvertToQuality(qualityIndex);
}
int QualitySettingsConfiguration::ConvertToQualityIndex(QualityLevel qualityLevel) const {
    return Config().QualitySettings->ConvertToQualityIndex(qualityLevel);
}

const PerformanceSettingsConfig& QualitySettingsConfiguration::GetPerformanceSettingsConfig(QualityLevel qualityLevel) {
    auto found = _configSet.find(qualityLevel);
    if (found == _configSet.end()) {
        // The record is fetched before anything is stored, so a lookup that throws leaves no entry
        // behind.
        const auto& config = Config().QualitySettings->GetPerformanceSettingsConfig(qualityLevel);
        found = _configSet.emplace(qualityLevel, &config).first;
    }
    return *found->second;
}

}  // namespace game
