#pragma once
#include <span>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/container/Implements.h"

namespace game {
using namespace engine;

struct CarConfiguration;

struct CarsByTimeOfDayConfig {
    int StartTime = 0;  // hours; these car kinds apply from here …
    int EndTime = 0;    // … until before this
    std::vector<const CarConfiguration*> Cars;

    DESCRIBED(CarsByTimeOfDayConfig)
};

class ICarTrafficConfigurations {
public:
    virtual ~ICarTrafficConfigurations() = default;
    virtual std::span<const CarsByTimeOfDayConfig> CarsByTimeOfDay() const = 0;
    virtual int SpawnOnRoadsideChance() const = 0;                                            // percent
    virtual std::span<const CarConfiguration* const> GetCarConfigs(TimeSpan time) const = 0;  // empty: no cars
    virtual const OrderedMap<const CarConfiguration*, int>& PrewarmSet() const = 0;
};
class ITrafficLightConfigurations {
public:
    virtual ~ITrafficLightConfigurations() = default;
    virtual float StopDuration() const = 0;     // s
    virtual float PrepareDuration() const = 0;  // s
};

struct CarTrafficConfigurations : ICarTrafficConfigurations, ITrafficLightConfigurations {
    using Implemented = InterfaceList<ICarTrafficConfigurations, ITrafficLightConfigurations>;
    std::span<const CarsByTimeOfDayConfig> CarsByTimeOfDay() const override { return carsByTimeOfDay; }
    int SpawnOnRoadsideChance() const override { return spawnOnRoadsideChance; }
    std::span<const CarConfiguration* const> GetCarConfigs(TimeSpan time) const override;
    const OrderedMap<const CarConfiguration*, int>& PrewarmSet() const override { return prewarmSet; }
    float StopDuration() const override { return stopSignalDuration; }
    float PrepareDuration() const override { return prepareSignalDuration; }

    std::vector<CarsByTimeOfDayConfig> carsByTimeOfDay;
    float stopSignalDuration = 0;
    float prepareSignalDuration = 0;
    int spawnOnRoadsideChance = 0;
    OrderedMap<const CarConfiguration*, int> prewarmSet;  // prepared before play

    DESCRIBED(CarTrafficConfigurations)
};

}  // namespace game
