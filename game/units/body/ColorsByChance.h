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

/// Picks new colours for clothes, hair and skin each time its object is switched on, so that passers-by look different.
class ColorsByChance : public Component {
protected:
    void OnEnabled() override;

private:
    std::vector<const ShapeModel*> Models;    // picks one of these; none: the renderer's own
    std::vector<std::vector<Color>> Choices;  // for each colour slot of the shapes; an empty list keeps the model's own

    DESCRIBED(ColorsByChance)
};

}  // namespace game
