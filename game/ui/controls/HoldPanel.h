#pragma once
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"

namespace game {
using namespace engine;

/// Knows whether a finger is on it.
class HoldPanel : public Component, public IPointerDownHandler, public IPointerUpHandler {
public:
    IReadOnlyReactiveProperty<bool>& IsHold() { return _isHold; }
    void OnPointerDown(const PointerEvent&) override { _isHold.SetValue(true); }
    void OnPointerUp(const PointerEvent&) override { _isHold.SetValue(false); }
    bool TakesRestingFingers() const override { return true; }

protected:
    void OnDisabled() override { _isHold.SetValue(false); }

private:
    ReactiveProperty<bool> _isHold;
    DESCRIBED(HoldPanel)
};

}  // namespace game
