/*
 * Takes the two ends of the quality scale from the enum's described values, which must be in
 * ascending order, and moves along the scale one step at a time.
 */
#include "game/metagame/configuration/QualityLevelUtility.h"

#include <algorithm>

namespace game::Metagame {

QualityLevel QualityLevelUtility::GetMaxQualityLevel() {
    return static_cast<QualityLevel>(TypeOf<QualityLevel>().Values().back().Value);
}

QualityLevel QualityLevelUtility::GetMinQualityLevel() {
    return static_cast<QualityLevel>(TypeOf<QualityLevel>().Values().front().Value);
}

QualityLevel QualityLevelUtility::GetNextQuality(QualityLevel currentQuality, bool isIncrease) {
    int next = static_cast<int>(currentQuality) + (isIncrease ? 1 : -1);
    // The lower bound is 0 itself, so the lowest level must have that value.
    return static_cast<QualityLevel>(std::clamp(next, 0, static_cast<int>(GetMaxQualityLevel())));
}

}  // namespace game::Metagame
