#pragma once
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace city {
using namespace engine;

/// The city's description in content/city/City.json; everything else is derived from it. Places are x and z of the
/// world, metres.
struct StreetDescription {
    std::string Name;
    int Lanes = 1;    // in each direction
    float Round = 0;  // m, radius of its corners
    bool Closed = false;
    std::vector<Vector2> Line;
    DESCRIBED(StreetDescription)
};
enum class BlockUse { Houses, Park, Square, Garden };
DESCRIBE_ENUM(BlockUse, Houses, Park, Square, Garden)
struct BlockDescription {
    Vector2 At{0};  // somewhere in it
    BlockUse Use = BlockUse::Houses;
    DESCRIBED(BlockDescription)
};
struct HillDescription {
    Vector2 At{0};
    float Radius = 20, Height = 4;  // m
    DESCRIBED(HillDescription)
};
struct DistrictDescription {
    std::string Name;
    Vector2 At{0};                    // a house belongs to the nearest district
    std::vector<std::string> Houses;  // styles in content/city/
    Vector2 Height{10, 15};           // m, from and to
    std::string Tree = "StreetTree";  // a template: each district has its own kind along its streets
    float TreeEvery = 13;             // m
    Color Paving{0.659f, 0.639f, 0.604f, 1};
    DESCRIBED(DistrictDescription)
};
struct LandmarkDescription {
    std::string Kind;  // a template
    Vector2 At{0};
    float Yaw = 0;  // degrees
    float Scale = 1;
    Vector2 Size{0};  // m, its plot: nothing else is built there
    DESCRIBED(LandmarkDescription)
};
struct CarDescription {
    std::string Kind;  // a template; it can be driven away
    Vector2 At{0};
    float Yaw = 0;  // degrees
    int Price = 0;  // cash; 0: free for the taking
    DESCRIBED(CarDescription)
};
struct PersonDescription {
    std::string Kind;  // a template
    Vector2 At{0};
    float Yaw = 0;  // degrees
    DESCRIBED(PersonDescription)
};
struct HarbourDescription {
    float From = 0, To = 0;  // m, along x: containers and cranes; the rest of the quay is for walking
    DESCRIBED(HarbourDescription)
};
struct Description {
    int Seed = 1;
    float Height = 3.42f;         // m, of the road
    Vector2 Min{-300}, Max{300};  // invisible walls keep the player inside; north of it is the sea
    std::vector<StreetDescription> Streets;
    std::vector<BlockDescription> Blocks;
    std::vector<HillDescription> Hills;
    HarbourDescription Harbour;
    std::vector<DistrictDescription> Districts;
    std::vector<LandmarkDescription> Landmarks;
    std::vector<CarDescription> Cars;
    std::vector<PersonDescription> People;                       // people who are always there
    const DistrictDescription& DistrictAt(Vector2 place) const;  // the nearest one
    DESCRIBED(Description)
};

}  // namespace city
