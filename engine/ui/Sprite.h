#pragma once
#include <string>

#include "engine/base/Color.h"
#include "engine/base/TextId.h"
#include "engine/base/Type.h"

namespace engine {

/// A picture for windows and signs, by its name in the theme. Missing: none.
struct Sprite : EntityId<Sprite> {
    using EntityId::EntityId;
};
/// How a sprite is drawn: an asset, or one of the theme's icons.
struct SpriteDrawing {
    std::string Path;  // "M 12 2 L …" in a square of 24, y down
    Color Tone;        // multiplies the image's own colour
    DESCRIBED(SpriteDrawing)
};
/// nullptr: it hasn't been drawn yet.
const SpriteDrawing* DrawingOf(const Sprite& sprite);

/// An animation for windows, by name. Missing: none.
struct VideoClip : EntityId<VideoClip> {
    using EntityId::EntityId;
};

}  // namespace engine
