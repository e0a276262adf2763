#pragma once
#include <algorithm>
#include <span>
#include <stdexcept>
#include <vector>

#include "engine/base/Errors.h"
#include "game/common/random/RandomServiceProvider.h"

namespace game {

/// Draws from the default random service.
struct RandomUtility {
    template <class List> static const auto& GetRandom(const List& list) {  // an error if the list is empty
        return list.at(static_cast<std::size_t>(Index(std::size(list))));
    }
    static float GetRandom(Vector2 range);  // from x towards y, even if x is larger

    /// Different elements, in the order drawn.
    template <class T> static std::vector<T> GetRandomSet(std::span<const T> list, int count) {
        std::vector<T> result;
        for (int i = 0; i < count; ++i) {
            std::vector<const T*> candidates;
            for (const T& item : list) {
                bool isKnown =
                    std::find(result.begin(), result.end(), item) != result.end() ||
                    std::any_of(candidates.begin(), candidates.end(), [&](const T* c) { return *c == item; });
                if (!isKnown) candidates.push_back(&item);
            }
            if (candidates.empty()) throw ArgumentOutOfRangeError("There are fewer than " + std::to_string(count));
            result.push_back(*candidates[static_cast<std::size_t>(Index(candidates.size()))]);
        }
        return result;
    }
    static int GetWeightedRandomIndex(std::span<const float> weights);
    static bool RandomBool();  // true 49 times in 100

private:
    static int Index(std::size_t count);
};

}  // namespace game
