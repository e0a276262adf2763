/*
 * Helps place UI: projects world points to the screen, rearranges layout groups at once and
 * computes centres.
 */
#include "game/ui/widgets/UiUtility.h"

#include "engine/render/Camera.h"
#include "engine/ui/Layout.h"
#include "engine/ui/UiTransform.h"

namespace game {

Vector3 UiUtility::WorldToUISpace(const Canvas* parentCanvas, Vector3 worldPos, const Camera* cam) {
    // The z of 0 marks this fallback, as real results have 1 or -1. The canvas is otherwise not
    // used.
    if (parentCanvas == nullptr || cam == nullptr) return {1500, 2000, 0};
    Vector3 screen = cam->WorldToScreen(worldPos);
    return {screen.x, screen.y, screen.z > 0 ? 1 : -1};
}

void UiUtility::RefreshLayoutGroup(LayoutGroup& group) {
    // A group whose transform isn't a UI one is left alone.
    if (auto* rect = group.GetTransform().AsUi()) {
        rect->Settle();
        UiLayout::Arrange(*rect);
    }
}

Vector2 UiUtility::ScreenCenter() {
    return {static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2};
}
Vector2 UiUtility::GetCenterPosition(const UiTransform& rect) {
    return Vector2(rect.Position()) + rect.SizeDelta * 0.5f;
}

}  // namespace game
