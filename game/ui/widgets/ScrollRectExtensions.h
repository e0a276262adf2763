#pragma once
#include "engine/base/Vector.h"

namespace engine {
class ScrollView;
class UiTransform;
}  // namespace engine

namespace game {
using namespace engine;

struct ScrollRectExtensions {
    /// Where to move the list's content so that this widget is where the content started.
    static Vector2 GetScrollPositionTo(const ScrollView& scroll, const UiTransform& target);
    /// Glides there, as far as the list goes, even while the game is stopped.
    static void ScrollPositionTo(ScrollView& scroll, const UiTransform& target);
};

}  // namespace game
