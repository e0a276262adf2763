/*
 * Gives an object a random model and random colours whenever it is enabled. The model is chosen
 * first, because slots without choices take their colour from it.
 */
#include "game/units/body/ColorsByChance.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(ColorsByChance, Models, Choices)

void ColorsByChance::OnEnabled() {
    auto& shapes = *Object().Get<ShapeRenderer>();
    if (!Models.empty()) shapes.SetModel(Random::OneOf(Models));
    // Slots count from 1, so slot 1 uses Choices[0].
    for (int slot = 1; slot <= static_cast<int>(Choices.size()); ++slot) {
        const std::vector<Color>& colors = Choices[static_cast<std::size_t>(slot - 1)];
        if (!colors.empty()) {
            shapes.SetColor(slot, Random::OneOf(colors));
            continue;
        }
        const auto own = std::ranges::find(shapes.Model->Shapes, slot, &Shape::Slot);
        // If no shape uses the slot, it is left alone.
        if (own != shapes.Model->Shapes.end()) shapes.SetColor(slot, own->Main);
    }
}

}  // namespace game
