#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/ui/UiTransform.h"

namespace game {
using namespace engine;

/// Keeps a panel inside the part of the screen that nothing covers, whichever way the device is turned.
class CanvasSafeArea : public Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;
    virtual void ApplySafeArea();
    void Fit(UiTransform& rect, Vector2 axis) const;  // along an axis where that is 1; all of the canvas where it is 0

private:
    void Follow();

    Ref<UiTransform> _safeAreaTransform;
    Rect _safe;  // as applied last, in shares of the screen
    DESCRIBED(CanvasSafeArea)
};

/// Keeps its rectangle in the screen's safe area, along one axis.
class RectTransformSafeArea : public CanvasSafeArea {
protected:
    void ApplySafeArea() override;

private:
    Vector2 _safeAreaAxis{1, 0};
    DESCRIBED(RectTransformSafeArea)
};

}  // namespace game
