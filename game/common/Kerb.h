#pragma once

namespace game {

/// Pavements are a kerb's height above the road.
struct Kerb {
    static constexpr float Height = 0.15f;      // m
    static constexpr float RoadHeight = 3.42f;  // m, of the city's roads

    /// Whether this height, of feet or the ground, is down on a road at `roadHeight`.
    static constexpr bool IsOnRoadway(float height, float roadHeight = RoadHeight) {
        return height < roadHeight + Height / 2;
    }
};

}  // namespace game
