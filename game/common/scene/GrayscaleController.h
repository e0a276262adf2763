#pragma once
#include <utility>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/ui/Graphic.h"

namespace game {
using namespace engine;

/// Makes widgets look locked, and restores their colours. Pictures keep their tint but turn grey.
class GrayscaleController : public Component {
public:
    void EnableGrayscale();
    void DisableGrayscale();

private:
    void Initialize();
    void SetGreyness(float greyness);

    std::vector<Ref<Graphic>> graphicElements;
    Color grayscaleColor;
    std::vector<std::pair<Ref<Graphic>, Color>> _defaultColors;  // before the first change
    bool _isInitialized = false;
    DESCRIBED(GrayscaleController)
};

}  // namespace game
