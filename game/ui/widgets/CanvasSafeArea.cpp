#include "game/ui/widgets/CanvasSafeArea.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/SafeArea.h"
#include "game/common/ScreenOrientationUtility.h"

namespace game {

void CanvasSafeArea::OnCreated() {
    _lastOrientation = ScreenOrientationUtility::IsVertical();
    ApplySafeArea();
}

void CanvasSafeArea::OnUpdate() {
    bool orientation = ScreenOrientationUtility::IsVertical();
    if (std::exchange(_lastOrientation, orientation) != orientation) ApplySafeArea();
}

void CanvasSafeArea::ApplySafeArea() {
    if (_safeAreaTransform) Fit(*_safeAreaTransform, {1, 1});
}

void CanvasSafeArea::Fit(UiTransform& rect, Vector2 axis) const {
    Rect safe = SafeArea::Get();
    Vector2 screen{Screen::Width(), Screen::Height()};
    rect.AnchorMin = safe.Min * axis / screen;
    rect.AnchorMax = safe.Max() * axis / screen + (Vector2{1} - axis);
}

void RectTransformSafeArea::ApplySafeArea() {
    if (UiTransform* rect = Object().GetUiTransform()) Fit(*rect, _safeAreaAxis);
}

DESCRIBE(CanvasSafeArea, _safeAreaTransform)
DESCRIBE(RectTransformSafeArea, _safeAreaAxis)

}  // namespace game
