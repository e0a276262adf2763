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
    city::Streets Streets;
    city::Traffic Traffic;
    city::Blocks Blocks;
    std::vector<Prop> Props;
    city::Ground Ground;

    static Plan Of(city::Description description);
};

/// All that stands in the scene, in groups.
std::vector<Node> NodesOf(const Plan& plan);

}  // namespace city
