#pragma once
#include <string>
#include <vector>

#include "tools/city/Blocks.h"

namespace city {

/// An object in the street: a copy of a template in content/templates/props/.
struct Prop {
    std::string Kind;
    Vector2 At{0};
    float Height = 0;  // m above the pavement
    float Yaw = 0;     // degrees
    Vector3 Scale{1};
};

/// Lamps, trees, benches, crates: on pavements, in parks, on the square, in yards and on the quay. The spots stay free.
std::vector<Prop> Furnish(const Description& description, const Streets& streets, const Blocks& blocks,
                          const std::vector<Vector2>& spots);

}  // namespace city
