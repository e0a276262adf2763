#pragma once
#include <cstddef>
#include <vector>

#include "game/units/shelters/ShelterBaking.h"
#include "game/world/grid/SceneGridInitializer.h"
#include "tools/city/SceneWriter.h"

namespace city {

/// A node of the paths through the city; its neighbours are given by their indices in the list.
struct Waypoint {
    Vector2 At{0};
    std::vector<int> Neighbours;
};

/// The cover around one object.
struct Cover {
    Vector3 At{0};
    bool IsLoose = false;  // it can be broken or pushed away
    std::vector<game::BakedShelter> Shelters;
};

/// A person who belongs to a place: a seller behind his cart, or one of two people talking beside a bench.
struct Post {
    Vector3 At{0};
    float Yaw = 0;  // degrees
    const char* Who = "";
};

/// Everything calculated from the finished city: it is built in memory, with everything that can be touched.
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
