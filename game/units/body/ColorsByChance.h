#pragma once
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
struct ShapeModel;
}

namespace game {
using namespace engine;

/// New clothes, hair and skin each time its object is switched on: no two passers-by look the same.
class ColorsByChance : public Component {
protected:
    void OnEnabled() override;

private:
    std::vector<const ShapeModel*> Models;    // one of these; none: the renderer's own
    std::vector<std::vector<Color>> Choices;  // for each slot of the shapes; an empty list leaves the model's own

    DESCRIBED(ColorsByChance)
};

}  // namespace game
