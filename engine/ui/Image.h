#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/Sprite.h"

namespace engine {

enum class ImageFill : std::uint8_t { All, Right, Left, Up, Down, Radial };  // the side from which it fills up
DESCRIBE_ENUM(ImageFill, All, Right, Left, Up, Down, Radial)

/// A box with rounded corners, gradient, border and shadow, or a sprite.
class Image : public Graphic {
public:
    engine::Sprite Sprite;                                    // missing: a box
    engine::Color Bottom{0, 0, 0, 0};                         // the gradient's lower colour; invisible: none
    float Radius = 0, Border = 0, Shadow = 0, RingWidth = 0;  // canvas units
    engine::Color BorderColor{1, 1, 1, 0.2f};
    ImageFill Fill = ImageFill::All;
    float Amount = 1;         // 0..1; others are clamped
    bool KeepsAspect = true;  // of a sprite
    float Greyness = 0;       // of a sprite: 1 removes its colours
    float Dashes = 0;         // number of parts across its width, with gaps between them; 0: solid
    bool IsLit = false;       // the mouse is over it and could press it

    void SetSprite(const engine::Sprite& sprite) { Sprite = sprite; }
    void SetAmount(float amount) { Amount = amount; }
    void SetNativeSize();  // a sprite's own size
    void Draw(UiBatch& batch) const override;

    DESCRIBED(Image)
};

}  // namespace engine
