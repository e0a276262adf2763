/*
 * Turns a device's memory or score into a quality level, and a level into performance settings,
 * all from the game configuration. The only state it adds is a cache with the settings record of
 * each level asked for, filled on first use.
 */
#pragma once
#include <map>

#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/configuration/IQualitySettingsConfiguration.h"

namespace game {

struct PerformanceSettingsConfig;

class QualitySettingsConfiguration final : public Implements<IQualitySettingsConfiguration>, ConfigurationReader {
public:
    explicit QualitySettingsConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    int MaxQualityIndex() const override;
    QualityLevel MinimalQualityLevel() const override;
    QualityLevel QualityLevelWithoutGraphicsCard() const override;
    QualityLevel CalculateQualityLevel(int systemRam) const override;
    QualityLevel CalculateQualityLevel(float performanceScore) const override;
    // Not const, unlike the other queries, because it may add to the cache.
    PerformanceSettingsData GetPerformanceSettings(QualityLevel mainQualityLevel,
                                                   const ParametersQuality& parametersQuality = {}) override;
    QualityLevel GetQuality(int qualityIndex) const override;
    std::pair<QualityLevel, ParametersQuality> ConvertToQuality(int qualityIndex) const override;
    int ConvertToQualityIndex(QualityLevel qualityLevel) const override;

private:
    // The result refers to a record owned by the configuration. The cache keeps only its address,
    // so the record must stay alive even after the configuration is replaced.
    const PerformanceSettingsConfig& GetPerformanceSettingsConfig(QualityLevel qualityLevel);

    // Once asked for, a level stays as it is even if remote values arrive later: it doesn't change during play.
    std::map<QualityLevel, const PerformanceSettingsConfig*> _configSet;
};

}  // namespace game
