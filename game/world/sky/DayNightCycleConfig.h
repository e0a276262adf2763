#pragma once
#include "engine/base/Type.h"
#include "engine/container/Implements.h"

namespace game {
using namespace engine;

class IDayNightCycleConfiguration {
public:
    virtual ~IDayNightCycleConfiguration() = default;
    virtual float InitialTime() const = 0;
    virtual float DayDuration() const = 0;
};
struct DayNightCycleConfig : IDayNightCycleConfiguration {
    using Implemented = InterfaceList<IDayNightCycleConfiguration>;
    float InitialTime() const override { return initialTime; }
    float DayDuration() const override { return dayDuration; }

    float dayDuration = 0;  // length of a city day in seconds
    float initialTime = 0;  // seconds into the day when the game starts

    DESCRIBED(DayNightCycleConfig)
};

}  // namespace game
