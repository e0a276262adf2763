#pragma once
#include <utility>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/ui/Graphic.h"

namespace game {
using namespace engine;

/// Makes widgets look locked, and gives them their colours back. Pictures keep their own tint, and lose what is painted
/// in colour.
class GrayscaleController : public Component {
public:
    void EnableGrayscale();
    void DisableGrayscale();

private:
    void Initialize();
    void SetGreyness(float greyness);

    std::vector<Ref<Graphic>> graphicElements;
    Color grayscaleColor;
    std::vector<std::pair<Ref<Graphic>, Color>> _defaultColors;  // as they were the first time
    bool _isInitialized = false;
    DESCRIBED(GrayscaleController)
};

}  // namespace game
