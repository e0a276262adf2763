/*
 * Declares the seeded random service and helpers that also work on a generator of the caller's
 * own. Two services with the same seed give the same results for the same calls in the same order.
 */
#pragma once
#include "engine/base/Random.h"
#include "game/common/random/IRandomService.h"

namespace game {

/// The random service's functions for a plain generator.
struct RandomExtensions {
    static int Range(RandomGenerator& random, int minValue, int maxValue);
    static double Range(RandomGenerator& random, double minValue, double maxValue);
    // The chance is a share from 0 to 1 here, but a whole number out of 100 in the next function.
    static bool CheckChance(RandomGenerator& random, double chance);
    static bool CheckChanceInPercents(RandomGenerator& random, int chance);
};

class DefaultRandomService final : public IRandomService {
public:
    explicit DefaultRandomService(int seed) : random(seed) {}

    int Range(int minValue, int maxValue) override;
    double Range(double minValue, double maxValue) override;
    float Range(float minValue, float maxValue) override;
    double NextGaussian(double mu, double sigma) override;
    float NextGaussian(float mu, float sigma) override;
    bool CheckChance(double chance) override;
    bool CheckChanceInPercents(int chance) override;
    Vector2 InsideUnitCircle() override;
    Vector3 InsideUnitSphere() override;
    float Value() override;

private:
    // The service's only state, so drawing from it is what makes results depend on the calls
    // before.
    RandomGenerator random;
};

}  // namespace game
