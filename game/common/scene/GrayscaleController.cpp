#include "game/common/scene/GrayscaleController.h"

#include <algorithm>

#include "engine/base/Gradient.h"
#include "engine/ui/Image.h"

namespace game {

DESCRIBE(GrayscaleController, graphicElements, grayscaleColor)

void GrayscaleController::Initialize() {
    if (std::exchange(_isInitialized, true)) return;
    for (const Ref<Graphic>& graphic : graphicElements) {
        if (graphic) _defaultColors.emplace_back(graphic, graphic->Color);
    }
}
void GrayscaleController::EnableGrayscale() {
    Initialize();
    for (auto& [graphic, color] : _defaultColors) {
        if (!graphic) continue;
        const float gray = (color.R + color.G + color.B) / 3;
        graphic->SetColor(Lerp(grayscaleColor, {gray, gray, gray, 1}, std::clamp(gray, 0.0f, 1.0f)));
    }
    SetGreyness(1);
}
void GrayscaleController::DisableGrayscale() {
    Initialize();
    for (auto& [graphic, color] : _defaultColors) {
        if (graphic) graphic->SetColor(color);
    }
    SetGreyness(0);
}
void GrayscaleController::SetGreyness(float greyness) {
    for (const Ref<Graphic>& graphic : graphicElements) {
        if (auto* image = dynamic_cast<Image*>(graphic.Get())) image->Greyness = greyness;
    }
}

}  // namespace game
