/*
 * Turns a squared distance into a level by comparing it with thresholds that are squared once,
 * when constructed.
 */
#include "game/world/detail/BaseLodLevelResolver.h"

#include <algorithm>

namespace game {

BaseLodLevelResolver::BaseLodLevelResolver(std::span<const float> distances) {
    for (float distance : distances) _lodSqrDistance.push_back(distance * distance);
}

// With thresholds of 10 and 20 m, 100 gives 0, 101 gives 1 and 401 gives 2.
int BaseLodLevelResolver::GetLodLevel(float sqrDistance) const {
    auto reached = [sqrDistance](float threshold) { return sqrDistance <= threshold; };
    return static_cast<int>(std::find_if(_lodSqrDistance.begin(), _lodSqrDistance.end(), reached) -
                            _lodSqrDistance.begin());
}

}  // namespace game
