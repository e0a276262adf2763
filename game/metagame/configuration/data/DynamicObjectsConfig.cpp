/*
 * Finds the settings of a group of people or cars, adjusts its load to the time of day and
 * refreshes it from another record.
 */
#include "game/metagame/configuration/data/DynamicObjectsConfig.h"

#include "engine/base/Errors.h"

namespace game {

DESCRIBE(TrafficLoadByTimeOfDayConfig, StartTime, EndTime, TrafficLoadPercentage)
DESCRIBE(DynamicObjectGroupConfig, Id, TrafficLoadByTimeOfDays, DelayBeforeRemove, MaxObjectsAmount,
         PreferredObjectsAmount, MaxObjectsOnCell, SpawnTickRate, DisableTick, DisableShuffle)
DESCRIBE(DynamicObjectsConfig, Groups)

float DynamicObjectGroupConfig::GetLoadPercentage(TimeSpan timeOfDay) const {
    // Whole hours, wrapped at a day: 22:45 gives 22, and 25:30 gives 1.
    int hour = static_cast<int>(timeOfDay.Ticks / (3600 * TimeSpan::TicksPerSecond) % 24);
    for (const auto& window : TrafficLoadByTimeOfDays) {
        // A window from 8 to 10 covers hours 8 and 9, not 10.
        if (window.StartTime <= hour && hour < window.EndTime) return window.TrafficLoadPercentage;
    }
    return 1;
}

// Id and DelayBeforeRemove keep their values.
void DynamicObjectGroupConfig::Update(const DynamicObjectGroupConfig& reference) {
    DisableTick = reference.DisableTick;
    DisableShuffle = reference.DisableShuffle;
    MaxObjectsOnCell = reference.MaxObjectsOnCell;
    SpawnTickRate = reference.SpawnTickRate;
    MaxObjectsAmount = reference.MaxObjectsAmount;
    PreferredObjectsAmount = reference.PreferredObjectsAmount;
    TrafficLoadByTimeOfDays = reference.TrafficLoadByTimeOfDays;
}

// The result refers into Groups, so it is valid only while that list isn't changed.
const DynamicObjectGroupConfig& DynamicObjectsConfig::Get(DynamicObjectGroupId id) const {
    for (const auto& group : Groups) {
        if (group.Id == id) return group;
    }
    throw InvalidOperationError("Sequence contains no matching element");
}

}  // namespace game
