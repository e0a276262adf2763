/*
 * Turns the numbers of one seeded generator into ranges, chances, normal values and points. All
 * draws of a service share that generator, so an added, removed or reordered call changes the
 * results after it, even with the same seed. Ranges and chances go through RandomExtensions, which
 * works on a generator passed in.
 */
#include "game/common/random/DefaultRandomService.h"

#include <cmath>
#include <numbers>

namespace game {

int RandomExtensions::Range(RandomGenerator& random, int minValue, int maxValue) {
    return random.Next(minValue, maxValue);
}
// For 2 to 6, a draw of 0.25 gives 4 * 0.25 + 2 = 3. If minValue is the larger one, the result
// runs down from it.
double RandomExtensions::Range(RandomGenerator& random, double minValue, double maxValue) {
    return (maxValue - minValue) * random.NextDouble() + minValue;
}
// The draw is at least 0 and below 1, so a chance of 0 never succeeds and 1 always does.
bool RandomExtensions::CheckChance(RandomGenerator& random, double chance) { return random.NextDouble() < chance; }
bool RandomExtensions::CheckChanceInPercents(RandomGenerator& random, int chance) {
    // The draw is 0 to 99, so a chance of 30 succeeds for the 30 values 0 to 29.
    return random.Next(0, 100) < chance;
}

int DefaultRandomService::Range(int minValue, int maxValue) {
    return RandomExtensions::Range(random, minValue, maxValue);
}
double DefaultRandomService::Range(double minValue, double maxValue) {
    return RandomExtensions::Range(random, minValue, maxValue);
}
float DefaultRandomService::Range(float minValue, float maxValue) {
    return static_cast<float>(Range(static_cast<double>(minValue), static_cast<double>(maxValue)));
}
// The Box-Muller transform: two uniform draws, one for the distance and one for the angle, give
// one normal value with mean mu and standard deviation sigma.
double DefaultRandomService::NextGaussian(double mu, double sigma) {
    // 1 - x avoids the logarithm of 0.
    double distance = std::sqrt(-2 * std::log(1 - random.NextDouble()));
    return distance * std::sin(2 * std::numbers::pi * random.NextDouble()) * sigma + mu;
}
float DefaultRandomService::NextGaussian(float mu, float sigma) {
    return static_cast<float>(NextGaussian(static_cast<double>(mu), static_cast<double>(sigma)));
}
bool DefaultRandomService::CheckChance(double chance) { return RandomExtensions::CheckChance(random, chance); }
bool DefaultRandomService::CheckChanceInPercents(int chance) {
    return RandomExtensions::CheckChanceInPercents(random, chance);
}
Vector2 DefaultRandomService::InsideUnitCircle() {
    auto x = static_cast<float>(2 * random.NextDouble() - 1);
    auto y = static_cast<float>(2 * random.NextDouble() - 1);
    return {x, y};
}
// Three independent coordinates fill a cube, so a point near a corner is up to about 1.73 from the
// centre.
Vector3 DefaultRandomService::InsideUnitSphere() {
    Vector2 level = InsideUnitCircle();
    return {level.x, level.y, static_cast<float>(2 * random.NextDouble() - 1)};
}
float DefaultRandomService::Value() { return static_cast<float>(random.NextDouble()); }

}  // namespace game
