#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/popups/settings/SettingsPopupViewModel.h"

namespace game {

struct SettingsToggleState {
    Vector2 Position{0};  // of the icon
    engine::Color Color;  // of a label
    engine::Sprite Sprite;

    DESCRIBED(SettingsToggleState)
};

/// A switch. It asks to be switched as soon as the finger goes down; the model then decides what it shows.
class SettingsToggleView : public ComponentViewBase<SettingsToggleViewModel>, public IPointerDownHandler {
public:
    void OnPointerDown(const PointerEvent& event) override;

protected:
    void Bindings(Binder& bind, SettingsToggleViewModel& model) override;

private:
    void SetState(const bool& isEnabled);

    Image* toggleIcon = nullptr;
    Text* onStateLabel = nullptr;
    Text* offStateLabel = nullptr;
    SettingsToggleState onState;
    SettingsToggleState offState;
    DESCRIBED(SettingsToggleView)
};

}  // namespace game
