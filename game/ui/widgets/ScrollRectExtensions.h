#pragma once
#include "engine/base/Vector.h"

namespace engine {
class ScrollView;
class UiTransform;
}  // namespace engine

namespace game {
using namespace engine;

struct ScrollRectExtensions {
    /// Where the list's content has to be for that widget of it to stand where the content began.
    static Vector2 GetScrollPositionTo(const ScrollView& scroll, const UiTransform& target);
    /// Glides there, as far as the list goes, also while the game stands still.
    static void ScrollPositionTo(ScrollView& scroll, const UiTransform& target);
};

}  // namespace game
