#pragma once
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Type.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

/// A part of the day with more or fewer people or cars than usual.
struct TrafficLoadByTimeOfDayConfig {
    int StartTime = 0;                // h
    int EndTime = 0;                  // h, exclusive; must be later than the start: to span midnight, use two of these
    float TrafficLoadPercentage = 0;  // 1: the full amounts

    DESCRIBED(TrafficLoadByTimeOfDayConfig)
};

/// How many people or cars there are around the player.
struct DynamicObjectGroupConfig {
    float GetLoadPercentage(TimeSpan timeOfDay) const;
    /// Copies the values that may change while the game runs.
    void Update(const DynamicObjectGroupConfig& reference);

    DynamicObjectGroupId Id;
    std::vector<TrafficLoadByTimeOfDayConfig> TrafficLoadByTimeOfDays;  // the first match counts
    float DelayBeforeRemove = 0;                                        // s outside the active area
    int MaxObjectsAmount = 0;
    int PreferredObjectsAmount = 0;
    int MaxObjectsOnCell = 0;
    float SpawnTickRate = 0;  // s between attempts
    bool DisableTick = false;
    bool DisableShuffle = false;

    DESCRIBED(DynamicObjectGroupConfig)
};

struct DynamicObjectsConfig {
    const DynamicObjectGroupConfig& Get(DynamicObjectGroupId id) const;

    std::vector<DynamicObjectGroupConfig> Groups;

    DESCRIBED(DynamicObjectsConfig)
};

}  // namespace game
