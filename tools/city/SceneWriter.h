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
    std::vector<Vector2> Spots;  // where the player is put; the first one is where he starts
    city::Streets Streets;
    city::Traffic Traffic;
    city::Blocks Blocks;
    std::vector<Prop> Props;
    city::Ground Ground;

    static Plan Of(city::Description description);
};

struct Bake;

/// All that stands in the scene for good, in groups.
std::vector<Node> NodesOf(const Plan& plan);
/// What comes and goes, and what was baked.
std::vector<Node> NodesOf(const Plan& plan, const Bake& bake);
/// How often each prop stands there, and how many at most at one time: JSON of the asset.
std::string StatisticOf(const Plan& plan);

}  // namespace city
