#pragma once
#include <utility>

#include "engine/base/OrderedMap.h"
#include "game/metagame/core/PerformanceSettingsData.h"
#include "game/metagame/core/QualityLevel.h"

namespace game {

/// Parameters that are at a different level from the rest.
using ParametersQuality = OrderedMap<PerformanceSettingsParameter, QualityLevel>;

/// A quality index is finer than a level: between two levels, the parameters go up one after the other.
class IQualitySettingsConfiguration {
public:
    virtual ~IQualitySettingsConfiguration() = default;
    virtual int MaxQualityIndex() const = 0;
    virtual QualityLevel MinimalQualityLevel() const = 0;
    virtual QualityLevel QualityLevelWithoutGraphicsCard() const = 0;              // the highest
    virtual QualityLevel CalculateQualityLevel(int systemRam) const = 0;           // MB
    virtual QualityLevel CalculateQualityLevel(float performanceScore) const = 0;  // as measured
    virtual PerformanceSettingsData GetPerformanceSettings(QualityLevel mainQualityLevel,
                                                           const ParametersQuality& parametersQuality = {}) = 0;
    virtual QualityLevel GetQuality(int qualityIndex) const = 0;
    virtual std::pair<QualityLevel, ParametersQuality> ConvertToQuality(int qualityIndex) const = 0;
    virtual int ConvertToQualityIndex(QualityLevel qualityLevel) const = 0;
};

}  // namespace game
