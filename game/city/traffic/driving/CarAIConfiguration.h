#pragma once
#include "engine/base/Type.h"
#include "engine/container/Implements.h"

namespace game {
using namespace engine;

class ICarAIConfigurations {
public:
    virtual ~ICarAIConfigurations() = default;
    virtual float DrunkDriverProbability() const = 0;     // 0 to 1
    virtual float RecklessDriverProbability() const = 0;  // 0 to 1
};
struct CarAIConfiguration : ICarAIConfigurations {
    using Implemented = InterfaceList<ICarAIConfigurations>;
    float DrunkDriverProbability() const override { return drunkDriverProbability; }
    float RecklessDriverProbability() const override { return recklessDriverProbability; }

    float drunkDriverProbability = 0;
    float recklessDriverProbability = 0;

    DESCRIBED(CarAIConfiguration)
};

}  // namespace game
