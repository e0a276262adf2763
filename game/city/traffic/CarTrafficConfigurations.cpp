#include "game/city/traffic/CarTrafficConfigurations.h"

#include "game/vehicles/CarConfiguration.h"

namespace game {

DESCRIBE(CarsByTimeOfDayConfig, StartTime, EndTime, Cars)
DESCRIBE(CarTrafficConfigurations, carsByTimeOfDay, stopSignalDuration, prepareSignalDuration, spawnOnRoadsideChance,
         prewarmSet)

std::span<const CarConfiguration* const> CarTrafficConfigurations::GetCarConfigs(TimeSpan time) const {
    auto hour = static_cast<int>(time.Ticks / (TimeSpan::TicksPerSecond * 3600) % 24);
    for (const CarsByTimeOfDayConfig& config : carsByTimeOfDay) {
        if (config.StartTime <= hour && hour < config.EndTime) {
            return config.Cars;
        }
    }
    return {};
}

}  // namespace game
