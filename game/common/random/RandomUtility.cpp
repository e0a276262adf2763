/*
 * Makes index, range and weighted choices with the default random service, fetched anew for each
 * draw so that a new seed takes effect at once.
 */
#include "game/common/random/RandomUtility.h"

namespace game {

int RandomUtility::Index(std::size_t count) {
    return RandomServiceProvider::GetDefault()->Range(0, static_cast<int>(count));
}

float RandomUtility::GetRandom(Vector2 range) { return RandomServiceProvider::GetDefault()->Range(range.x, range.y); }

// Lays the weights end to end and finds the one under a random point. For 1, 3 and 6, a draw of
// 0.25 gives 2.5; the running sums are 1 and 4, so the result is 1. An empty list gives 0.
int RandomUtility::GetWeightedRandomIndex(std::span<const float> weights) {
    double sum = 0;
    for (float weight : weights) sum += weight;
    double threshold =
        RandomServiceProvider::GetDefault()->Range(0.0, 1.0) * static_cast<double>(static_cast<float>(sum));
    float running = 0;
    for (std::size_t i = 0; i < weights.size(); ++i) {
        running += weights[i];
        if (threshold <= static_cast<double>(running)) return static_cast<int>(i);
    }
    return 0;
}

bool RandomUtility::RandomBool() { return RandomServiceProvider::GetDefault()->Range(0, 100) > 50; }

}  // namespace game
