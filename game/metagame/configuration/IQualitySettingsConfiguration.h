#pragma once
#include <utility>

#include "engine/base/OrderedMap.h"
#include "game/metagame/core/PerformanceSettingsData.h"
#include "game/metagame/core/QualityLevel.h"

namespace game {

/// What is at another level than the rest.
using ParametersQuality = OrderedMap<PerformanceSettingsParameter, QualityLevel>;

/// A quality index is a finer scale over the levels: between two of them, one parameter after the other goes up.
class IQualitySettingsConfiguration {
public:
    virtual ~IQualitySettingsConfiguration() = default;
    virtual int MaxQualityIndex() const = 0;
    virtual QualityLevel MinimalQualityLevel() const = 0;
    virtual QualityLevel CalculateQualityLevel(int systemRam) const = 0;           // MB
    virtual QualityLevel CalculateQualityLevel(float performanceScore) const = 0;  // as measured
    virtual PerformanceSettingsData GetPerformanceSettings(QualityLevel mainQualityLevel,
                                                           const ParametersQuality& parametersQuality = {}) = 0;
    virtual QualityLevel GetQuality(int qualityIndex) const = 0;
    virtual std::pair<QualityLevel, ParametersQuality> ConvertToQuality(int qualityIndex) const = 0;
    virtual int ConvertToQualityIndex(QualityLevel qualityLevel) const = 0;
};

}  // namespace game
