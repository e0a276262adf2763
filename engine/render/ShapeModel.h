#pragma once
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/render/Shape.h"

namespace engine {

/// How something looks: an asset that any number of renderers show.
struct ShapeModel {
    std::vector<Shape> Shapes;
    std::vector<Patch> Patches;
    std::vector<GroundMark> Marks;
    std::vector<Glow> Glows;
    DESCRIBED(ShapeModel)
};

}  // namespace engine
