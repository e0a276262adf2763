#pragma once
#include <vector>

#include "engine/base/Vector.h"
#include "engine/ui/UiBatch.h"

namespace engine {

class UiTransform;

/// The windows in the order in which they are drawn: by canvas order, then as siblings.
struct UiTree {
    static void Draw(UiBatch& batch);
    /// The topmost touchable graphic under a pixel; nullptr when there is none.
    static UiTransform* Hit(Vector2 pixel);
    static std::vector<UiTransform*> Touchable();  // every graphic that takes touches, in drawing order
    /// By names, "Popup/Card/Close", from any node that has the first name; "Popup/List:2" is the list's second child.
    /// nullptr when there is none.
    static UiTransform* Find(std::string_view path, bool inactiveToo = true);
    static float OpacityOf(const UiTransform& node);  // of all groups above it
};

}  // namespace engine
