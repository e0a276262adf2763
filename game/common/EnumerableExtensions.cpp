/*
 * Does the index arithmetic behind the weighted picks and the level loops on plain weights and
 * loop types, so that the templates only have to map the result to an element.
 */
#include "game/common/EnumerableExtensions.h"

#include <cstdint>
#include <limits>

#include "engine/base/Errors.h"

namespace game {

int EnumerableExtensions::WeightedIndex(const std::vector<int>& weights, IRandomService& randomService) {
    if (weights.empty()) throw InvalidOperationError("The collection is empty");
    // 64 bits wide, so that the sum of large weights reaches the limit check without overflowing.
    std::int64_t total = 0;
    for (int weight : weights) total += weight;
    if (total == 0) throw InvalidOperationError("The total weight of items is 0");
    if (total > std::numeric_limits<int>::max()) throw InvalidOperationError("The total weight of items is too large");
    int rest = randomService.Range(0, static_cast<int>(total));
    for (std::size_t i = 0; i < weights.size(); ++i) {
        // With weights 2, 0, 3 and a draw of 2, the first entry leaves 0, the second isn't above
        // that, and index 2 is returned. A weight of 0 is never picked.
        if (rest < weights[i]) return static_cast<int>(i);
        rest -= weights[i];
    }
    return -1;
}

int EnumerableExtensions::IndexInLoop(const std::vector<LoopType>& types, int levelNumber) {
    int first = 0, repeated = 0;
    for (LoopType type : types) {
        if (type != LoopType::RepeatOnly) ++first;
        if (type != LoopType::FirstPassOnly) ++repeated;
    }
    if (levelNumber <= first) {
        int passed = 0;
        for (std::size_t i = 0; i < types.size(); ++i) {
            if (types[i] != LoopType::RepeatOnly) ++passed;
            if (passed == levelNumber) return static_cast<int>(i);
        }
        throw InvalidOperationError(Format("Not found element {0} in dataset", levelNumber));
    }
    // Take three entries: first pass only, both passes, repetitions only. Levels 1 and 2 give
    // indexes 0 and 1; level 3 gives 1, level 4 gives 2, and level 5 gives 1 again.
    int wanted = levelNumber - first - 1;
    if (repeated > 0) wanted %= repeated;
    int passed = 0;
    for (std::size_t i = 0; i < types.size(); ++i) {
        if (types[i] == LoopType::FirstPassOnly) continue;
        if (passed++ == wanted) return static_cast<int>(i);
    }
    throw InvalidOperationError(Format("Not found element in dataset {0} {1}", passed, wanted));
}

}  // namespace game
