/*
 * Groups the sprites and layout values of the loading picture as plain data; the offsets and the
 * additional logo's size start at zero.
 */
#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/ui/Sprite.h"

namespace game {
using namespace engine;

/// How the loading picture looks.
struct BuildSpritesConfig {
    Sprite loadingScreen;
    Sprite logoImage;
    Sprite additionalLogoImage;
    Vector2 logoOffset{0};
    Vector2 progressBarOffset{0};
    Vector2 additionalLogoOffset{0};
    Vector2 additionalLogoSize{0};

    DESCRIBED(BuildSpritesConfig)
};

}  // namespace game
