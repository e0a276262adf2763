#pragma once
#include <algorithm>

#include "game/metagame/core/QualityLevel.h"

namespace game::Utility {

/// One step up or down. The metagame has a class of this name too.
struct QualityLevelUtility {
    static QualityLevel GetHigherQualityLevel(QualityLevel current) {
        return current >= QualityLevel::High ? QualityLevel::High
                                             : static_cast<QualityLevel>(static_cast<int>(current) + 1);
    }
    static QualityLevel GetLowerQualityLevel(QualityLevel current) {
        bool hasLower = current > QualityLevel::ExtraLow && current <= QualityLevel::High;
        return hasLower ? static_cast<QualityLevel>(static_cast<int>(current) - 1) : QualityLevel::ExtraLow;
    }
};

}  // namespace game::Utility
