/*
 * Stateless helpers for the quality scale: its two ends and a single step up or down.
 */
#pragma once
#include "game/metagame/core/QualityLevel.h"

namespace game::Metagame {

struct QualityLevelUtility {
    static QualityLevel GetMaxQualityLevel();
    static QualityLevel GetMinQualityLevel();
    static QualityLevel GetNextQuality(QualityLevel currentQuality, bool isIncrease);  // stops at both ends
};

}  // namespace game::Metagame
