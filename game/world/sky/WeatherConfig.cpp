#include "game/world/sky/WeatherConfig.h"

#include "game/common/random/RandomUtility.h"
#include "game/world/tornado/TornadoConfig.h"

namespace game {

DESCRIBE(WeatherConfig, delayToFirstWeatherRange, defaultDurationRange, WeatherDurationRange, WeatherEnvironment,
         delayAfterSuccess, delayAfterFail, tornadoId, tornadoSpawnRange, tornadoSpawnRangeNonVehicle,
         tornadoDespawnDistance, tornadoDespawnDistanceNonVehicle, tornadoAmount, tornadoConfigSet)

float WeatherConfig::GetDelayToFirstWeather() const { return RandomUtility::GetRandom(delayToFirstWeatherRange); }

float WeatherConfig::GetDelayToNextWeather(MissionStatus status) const {
    return RandomUtility::GetRandom(status == MissionStatus::CompleteWithFail ? delayAfterFail : delayAfterSuccess);
}

float WeatherConfig::GetDuration(WeatherType type) const {
    const Vector2* own = WeatherDurationRange.Find(type);
    return RandomUtility::GetRandom(own ? *own : defaultDurationRange);
}

const std::string& WeatherConfig::GetEnvironmentId(WeatherType type) const {
    static const std::string Default = "default";
    const std::string* own = WeatherEnvironment.Find(type);
    return own ? *own : Default;
}

}  // namespace game
