#pragma once
#include <string>

#include "engine/base/Color.h"
#include "engine/base/TextId.h"
#include "engine/base/Type.h"

namespace engine {

/// A picture for windows and signs, by the name that the theme gives it. Missing: none.
struct Sprite : EntityId<Sprite> {
    using EntityId::EntityId;
};
/// How a sprite is drawn: an asset, or one of the theme's icons.
struct SpriteDrawing {
    std::string Path;  // "M 12 2 L …" in a square of 24, y down
    Color Tone;        // times the image's own colour
    DESCRIBED(SpriteDrawing)
};
/// nullptr: nobody has drawn it yet.
const SpriteDrawing* DrawingOf(const Sprite& sprite);

/// Moving pictures for windows, by name. Missing: none.
struct VideoClip : EntityId<VideoClip> {
    using EntityId::EntityId;
};

}  // namespace engine
