#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/Sprite.h"

namespace engine {

enum class ImageFill : std::uint8_t { All, Right, Left, Up, Down, Radial };  // from where it fills up
DESCRIBE_ENUM(ImageFill, All, Right, Left, Up, Down, Radial)

/// A box with round corners, gradient, border and shadow, or a sprite.
class Image : public Graphic {
public:
    engine::Sprite Sprite;                                    // missing: a box
    engine::Color Bottom{0, 0, 0, 0};                         // of a gradient; invisible: none
    float Radius = 0, Border = 0, Shadow = 0, RingWidth = 0;  // canvas units
    engine::Color BorderColor{1, 1, 1, 0.2f};
    ImageFill Fill = ImageFill::All;
    float Amount = 1;         // 0..1; others are taken as the nearer end
    bool KeepsAspect = true;  // of a sprite
    float Greyness = 0;       // of a sprite: 1 takes its colours away
    float Dashes = 0;         // so many parts with gaps, over its width; 0: whole
    bool IsLit = false;       // the mouse could press it

    void SetSprite(const engine::Sprite& sprite) { Sprite = sprite; }
    void SetAmount(float amount) { Amount = amount; }
    void SetNativeSize();  // that of a sprite by itself
    void Draw(UiBatch& batch) const override;

    DESCRIBED(Image)
};

}  // namespace engine
