#include "game/ui/widgets/CanvasSafeArea.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/SafeArea.h"

namespace game {

void CanvasSafeArea::OnCreated() { Follow(); }
void CanvasSafeArea::OnUpdate() { Follow(); }

void CanvasSafeArea::Follow() {
    const Rect safe = SafeArea::Get();
    const Vector2 screen{Screen::Width(), Screen::Height()};
    const Rect share{safe.Min / screen, safe.Size / screen};
    if (share.Min == _safe.Min && share.Size == _safe.Size) return;
    _safe = share;
    ApplySafeArea();
}

void CanvasSafeArea::ApplySafeArea() {
    if (_safeAreaTransform) Fit(*_safeAreaTransform, {1, 1});
}

void CanvasSafeArea::Fit(UiTransform& rect, Vector2 axis) const {
    rect.AnchorMin = _safe.Min * axis;
    rect.AnchorMax = _safe.Max() * axis + (Vector2{1} - axis);
}

void RectTransformSafeArea::ApplySafeArea() {
    if (UiTransform* rect = Object().GetUiTransform()) Fit(*rect, _safeAreaAxis);
}

DESCRIBE(CanvasSafeArea, _safeAreaTransform)
DESCRIBE(RectTransformSafeArea, _safeAreaAxis)

}  // namespace game
