#pragma once
#include <vector>

#include "game/city/traffic/roads/Intersection.h"
#include "game/city/traffic/roads/Road.h"
#include "tools/city/Streets.h"

namespace city {

struct TrafficSignal {
    int Crossing = 0, Arm = 0;
    bool IsFirstGroup = false;  // green while the others are red
};

/// Roads are in the order of the stretches, intersections in that of the crossings.
struct Traffic {
    std::vector<game::Road> Roads;
    std::vector<game::Intersection> Intersections;
    std::vector<TrafficSignal> Signals;
    int DroppedTurns = 0;

    static Traffic Of(const Streets& streets, float height);
};

}  // namespace city
