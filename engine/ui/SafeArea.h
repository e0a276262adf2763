#pragma once
#include <optional>

#include "engine/ui/UiTransform.h"

namespace engine {

/// The part of the screen that no notch and no round corner covers; a desktop shows all of it.
struct SafeArea {
    static Rect Get();                            // pixels, from below
    static void Set(std::optional<Rect> pixels);  // told by whoever knows the device; nothing: the whole screen
};

}  // namespace engine
