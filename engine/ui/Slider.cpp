#include "engine/ui/Slider.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <utility>

#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiTransform.h"

namespace engine {

DESCRIBE(Slider, Min, Max, IsInteractable, fill, handle, _value)
DESCRIBE(ScrollView, content, IsHorizontal, IsVertical, WheelStep)

void Slider::OnCreated() { Show(); }

void Slider::SetValue(float value) {
    value = std::clamp(value, Min, std::max(Min, Max));
    if (value == _value) return;
    _value = value;
    Show();
    _onChanged(value);
}

void Slider::Show() {
    float part = NormalizedValue();
    if (fill) {
        fill->Fill = ImageFill::Right;
        fill->Amount = part;
    }
    if (handle && handle->AsUi() != nullptr) {
        handle->AsUi()->AnchorMin.x = handle->AsUi()->AnchorMax.x = part;
        handle->AsUi()->AnchoredPosition.x = (0.5f - part) * handle->AsUi()->SizeDelta.x;  // within the track
    }
}

void Slider::Follow(const PointerEvent& event) {
    if (!IsInteractable) return;
    UiTransform& rect = *Object().GetUiTransform();
    Vector2 local{0};
    rect.ScreenToLocal(event.Position, local);
    Rect bounds = rect.LocalRect();
    SetValue(Min + (Max - Min) * std::clamp((local.x - bounds.Min.x) / std::max(bounds.Size.x, 1e-3f), 0.0f, 1.0f));
}

// ---- scrolling. The content's origin is the view's upper left corner; its anchored position is how far it was moved.

Vector2 ScrollView::Room() const {
    Vector2 view = Object().GetUiTransform()->Size(), inner = content->AsUi()->Size();
    return glm::max(inner - view, Vector2{0});
}

Vector2 ScrollView::Beyond(Vector2 place) const {
    Vector2 room = Room();
    Vector2 inside{std::clamp(place.x, -room.x, 0.0f), std::clamp(place.y, 0.0f, room.y)};
    return place - inside;
}

float ScrollView::Position() const {
    Vector2 room = Room(), place = content->AsUi()->AnchoredPosition;
    if (IsVertical) return room.y > 0 ? 1 - place.y / room.y : 1;
    return room.x > 0 ? -place.x / room.x : 0;
}
void ScrollView::SetPosition(float position) {
    _speed = Vector2{0};
    Vector2 room = Room();
    Vector2& place = content->AsUi()->AnchoredPosition;
    if (IsVertical) {
        place.y = (1 - position) * room.y;
    } else {
        place.x = -position * room.x;
    }
}

void ScrollView::OnBeginDrag(const PointerEvent&) {
    _isDragged = true;
    _speed = Vector2{0};
}
void ScrollView::OnDrag(const PointerEvent& event) {
    float scale = Object().GetUiTransform()->NearestCanvas()->ScaleFactor();
    Vector2 move = event.Movement / scale;
    if (!IsHorizontal) move.x = 0;
    if (!IsVertical) move.y = 0;
    Vector2& place = content->AsUi()->AnchoredPosition;
    Vector2 beyond = glm::abs(Beyond(place + move));
    for (int i = 0; i < 2; ++i) {
        if (beyond[i] > 0) move[i] *= 0.4f;  // the content resists
    }
    place += move;
    if (Clock::RealDelta() > 0) _speed = glm::mix(_speed, move / Clock::RealDelta(), 0.5f);
    _isCarried = true;
}
void ScrollView::OnEndDrag(const PointerEvent&) { _isDragged = false; }
void ScrollView::OnScroll(const PointerEvent& event) {
    Vector2& place = content->AsUi()->AnchoredPosition;
    Vector2 move = IsVertical ? Vector2{0, -event.Scroll.y * WheelStep} : Vector2{event.Scroll.y * WheelStep, 0};
    place += move;
    place -= Beyond(place);
}

bool ScrollView::IsTouchedNow() const {
    const UiTransform* touched = UiInput::Selected();
    return std::ranges::any_of(Pointers::All(), &Pointer::WentDown) && touched != nullptr &&
           touched->IsBelow(GetTransform());
}

void ScrollView::OnUpdate() {
    float time = Clock::RealDelta();
    const bool isHeldStill = _isDragged && !std::exchange(_isCarried, false);
    if (isHeldStill) _speed *= std::exp(-time / 0.04f);  // it stays where the finger released it
    if (_isDragged || content == nullptr || content->AsUi() == nullptr) return;
    if (IsTouchedNow()) _speed = Vector2{0};
    Vector2& place = content->AsUi()->AnchoredPosition;
    place += _speed * time;
    _speed *= std::exp(-time / 0.3f);
    Vector2 beyond = Beyond(place);
    for (int i = 0; i < 2; ++i) {
        if (beyond[i] == 0) continue;
        place[i] -= beyond[i] * (1 - std::exp(-time / 0.07f));
        _speed[i] *= std::exp(-time / 0.05f);
        if (std::abs(beyond[i]) < 0.5f) place[i] -= Beyond(place)[i];
    }
}

}  // namespace engine
