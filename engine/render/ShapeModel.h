#pragma once
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/render/Shape.h"

namespace engine {

/// The look of an object: an asset shared by any number of renderers.
struct ShapeModel {
    std::vector<Shape> Shapes;
    std::vector<Patch> Patches;
    std::vector<GroundMark> Marks;
    std::vector<Glow> Glows;
    DESCRIBED(ShapeModel)
};

}  // namespace engine
