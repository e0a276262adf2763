#pragma once
#include <vector>

#include "engine/base/Vector.h"
#include "engine/ui/UiBatch.h"

namespace engine {

class Text;
class UiTransform;

/// The windows in drawing order: by canvas order, then as siblings.
struct UiTree {
    static void Draw(UiBatch& batch);
    /// The topmost touchable graphic under a pixel; nullptr if there is none.
    static UiTransform* Hit(Vector2 pixel);
    static std::vector<UiTransform*> Touchable();  // all touchable graphics, in drawing order
    static std::vector<const Text*> Texts();       // all that can be read, in drawing order
    /// Finds a node by names, "Popup/Card/Close", starting at any node with the first name; "Popup/List:2" is the
    /// list's second child. nullptr if there is none.
    static UiTransform* Find(std::string_view path, bool inactiveToo = true);
    static float OpacityOf(const UiTransform& node);  // including all groups above it
};

}  // namespace engine
