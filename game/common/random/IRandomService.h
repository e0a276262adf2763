#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// All random decisions in the game go through this, so that a seed reproduces them. Upper bounds are never drawn.
class IRandomService {
public:
    virtual ~IRandomService() = default;
    virtual int Range(int minValue, int maxValue) = 0;
    virtual double Range(double minValue, double maxValue) = 0;
    virtual float Range(float minValue, float maxValue) = 0;
    virtual double NextGaussian(double mu, double sigma) = 0;
    virtual float NextGaussian(float mu, float sigma) = 0;
    virtual bool CheckChance(double chance) = 0;  // 0 to 1
    virtual bool CheckChanceInPercents(int chance) = 0;
    virtual Vector2 InsideUnitCircle() = 0;  // each coordinate on its own, -1 to 1: in fact a square
    virtual Vector3 InsideUnitSphere() = 0;
    virtual float Value() = 0;
};

}  // namespace game
