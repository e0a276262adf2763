#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/container/Implements.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

class ITornadoConfig;

enum class WeatherType { None, TornadoStorm };
DESCRIBE_ENUM(WeatherType, None, TornadoStorm)

class IWeatherConfigurations {
public:
    virtual ~IWeatherConfigurations() = default;
    virtual float GetDelayToFirstWeather() const = 0;                     // s, a new random value each time
    virtual float GetDelayToNextWeather(MissionStatus status) const = 0;  // s, a new random value each time
    virtual float GetDuration(WeatherType type) const = 0;                // s, a new random value each time
    virtual const std::string& GetEnvironmentId(WeatherType type) const = 0;
    virtual const std::string& GetTornadoId() const = 0;
    virtual Vector2 TornadoSpawnRange() const = 0;
    virtual Vector2 TornadoSpawnRangeNonVehicle() const = 0;
    virtual float TornadoDespawnDistance() const = 0;
    virtual float TornadoDespawnDistanceNonVehicle() const = 0;
    virtual int TornadoAmount() const = 0;
    virtual std::span<const std::shared_ptr<ITornadoConfig>> TornadoConfigSet() const = 0;
};
struct WeatherConfig : IWeatherConfigurations {
    using Implemented = InterfaceList<IWeatherConfigurations>;
    float GetDelayToFirstWeather() const override;
    float GetDelayToNextWeather(MissionStatus status) const override;
    float GetDuration(WeatherType type) const override;
    const std::string& GetEnvironmentId(WeatherType type) const override;
    const std::string& GetTornadoId() const override { return tornadoId; }
    Vector2 TornadoSpawnRange() const override { return tornadoSpawnRange; }
    Vector2 TornadoSpawnRangeNonVehicle() const override { return tornadoSpawnRangeNonVehicle; }
    float TornadoDespawnDistance() const override { return tornadoDespawnDistance; }
    float TornadoDespawnDistanceNonVehicle() const override { return tornadoDespawnDistanceNonVehicle; }
    int TornadoAmount() const override { return tornadoAmount; }
    std::span<const std::shared_ptr<ITornadoConfig>> TornadoConfigSet() const override { return tornadoConfigSet; }

    Vector2 delayToFirstWeatherRange{0};  // minimum and maximum seconds
    Vector2 defaultDurationRange{0};      // minimum and maximum seconds
    OrderedMap<WeatherType, Vector2> WeatherDurationRange;
    OrderedMap<WeatherType, std::string> WeatherEnvironment;  // ids of environment effects
    Vector2 delayAfterSuccess{0};
    Vector2 delayAfterFail{0};
    std::string tornadoId;
    Vector2 tornadoSpawnRange{0};            // metres from a player in a vehicle
    Vector2 tornadoSpawnRangeNonVehicle{0};  // the same on foot
    float tornadoDespawnDistance = 0;
    float tornadoDespawnDistanceNonVehicle = 0;
    int tornadoAmount = 0;  // per storm
    std::vector<std::shared_ptr<ITornadoConfig>> tornadoConfigSet;

    DESCRIBED(WeatherConfig)
};

}  // namespace game
