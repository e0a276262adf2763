#pragma once
#include <cstddef>
#include <vector>

#include "game/units/shelters/ShelterBaking.h"
#include "game/world/grid/SceneGridInitializer.h"
#include "tools/city/SceneWriter.h"

namespace city {

/// A corner of the ways through the city; the others are known by their places in the list.
struct Waypoint {
    Vector2 At{0};
    std::vector<int> Neighbours;
};

/// The cover round one thing.
struct Cover {
    Vector3 At{0};
    bool IsLoose = false;  // it can be broken or pushed away
    std::vector<game::BakedShelter> Shelters;
};

/// Somebody who belongs to a place: a seller behind his cart, or one of two who talk beside a bench.
struct Post {
    Vector3 At{0};
    float Yaw = 0;  // degrees
    const char* Who = "";
};

/// What is worked out from the city as it stands: it is built in memory, with all that can be touched.
struct Bake {
    std::vector<std::byte> Navigation;
    std::vector<Waypoint> Waypoints;
    Vector2 GridStart{0};
    int GridWidth = 0, GridHeight = 0;
    std::vector<game::BakedGridCell> Cells;
    std::vector<Cover> Covers;
    std::vector<Post> Posts;

    /// Refuses a city with holes, or with places that can't be reached.
    static Bake Of(const Plan& plan);
};

}  // namespace city
