#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "engine/ui/PointerEvents.h"
#include "game/ui/controls/PointerStack.h"

namespace game {

/// An area where the first finger presses other controls, and the last one to leave releases them.
class JoystickEventsBridge : public Component, public IPointerDownHandler, public IPointerUpHandler {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

    std::vector<Ref<IPointerDownHandler>> downHandlers;
    std::vector<Ref<IPointerUpHandler>> upHandlers;

protected:
    void OnDisabled() override { _pointerStack.Clear(); }

private:
    bool IsInside(const PointerEvent& event) const;

    Ref<Transform> rectTransform;  // none: this object's own
    PointerStack _pointerStack;

    DESCRIBED(JoystickEventsBridge)
};

}  // namespace game
