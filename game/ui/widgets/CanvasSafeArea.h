#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/ui/UiTransform.h"

namespace game {
using namespace engine;

/// Keeps a panel inside the unobstructed part of the screen, however the device is turned.
class CanvasSafeArea : public Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;
    virtual void ApplySafeArea();
    void Fit(UiTransform& rect, Vector2 axis) const;  // safe area along axes that are 1, else the whole canvas

private:
    void Follow();

    Ref<UiTransform> _safeAreaTransform;
    Rect _safe;  // as last applied, in shares of the screen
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
