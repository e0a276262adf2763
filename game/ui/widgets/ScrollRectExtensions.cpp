#include "game/ui/widgets/ScrollRectExtensions.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/scene/SceneObject.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiTransform.h"

namespace game {

Vector2 ScrollRectExtensions::GetScrollPositionTo(const ScrollView& scroll, const UiTransform& target) {
    const Transform& view = scroll.GetTransform();
    return Vector2(view.ToLocal(scroll.content->Position())) - Vector2(view.ToLocal(target.Position()));
}

void ScrollRectExtensions::ScrollPositionTo(ScrollView& scroll, const UiTransform& target) {
    constexpr float Way = 0.5f;  // s
    UiTransform& content = *scroll.content->AsUi();
    const Vector2 room = glm::max(content.Size() - scroll.GetTransform().AsUi()->Size(), Vector2{0});
    Vector2 place = GetScrollPositionTo(scroll, target);
    place.x = scroll.IsHorizontal ? std::clamp(place.x, -room.x, 0.0f) : content.AnchoredPosition.x;
    place.y = scroll.IsVertical ? std::clamp(place.y, 0.0f, room.y) : content.AnchoredPosition.y;
    scroll.StopMoving();
    Tween::AnchoredMove(content, place, Way).SetUnscaled();
}

}  // namespace game
