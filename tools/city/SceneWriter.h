#pragma once
#include <vector>

#include "tools/city/Blocks.h"
#include "tools/city/Furniture.h"
#include "tools/city/Ground.h"
#include "tools/city/Node.h"
#include "tools/city/Traffic.h"

namespace city {

struct Plan {
    city::Description Description;
    std::vector<Vector2> Spots;  // places the player is put at; the first one is where he starts
    city::Streets Streets;
    city::Traffic Traffic;
    city::Blocks Blocks;
    std::vector<Prop> Props;
    city::Ground Ground;

    static Plan Of(city::Description description);
};

struct Bake;

/// All permanent objects of the scene, in groups.
std::vector<Node> NodesOf(const Plan& plan);
/// Everything that comes and goes, and the baked data.
std::vector<Node> NodesOf(const Plan& plan, const Bake& bake);
/// How many of each prop there are, and how many at most at one time: JSON of the asset.
std::string StatisticOf(const Plan& plan);

}  // namespace city
