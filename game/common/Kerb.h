#pragma once

namespace game {

/// Pavements lie a kerb's height above the roadway.
struct Kerb {
    static constexpr float Height = 0.15f;  // m

    /// Whether somebody's feet, or the ground at some place, are down on a road of that height.
    static constexpr bool IsOnRoadway(float height, float roadHeight) { return height < roadHeight + Height / 2; }
};

}  // namespace game
