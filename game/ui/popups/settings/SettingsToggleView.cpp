#include "game/ui/popups/settings/SettingsToggleView.h"

#include "engine/ui/UiTransform.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/ui/binding/ViewRegistration.h"

namespace game {

DESCRIBE(SettingsToggleState, Position, Color, Sprite)
DESCRIBE(SettingsToggleView, toggleIcon, onStateLabel, offStateLabel, onState, offState)
static const ViewRegistration<SettingsToggleView> s_view{"SettingsToggleView"};

void SettingsToggleView::OnPointerDown(const PointerEvent&) {
    if (ViewModel() == nullptr) return;
    ViewModel()->Click.Execute();
    GlobalAudioPlayer::PlaySFX(ViewModel()->IsEnable.Value() ? "SwitchOn" : "SwitchOff");
}

void SettingsToggleView::Bindings(Binder& bind, SettingsToggleViewModel& model) {
    bind(model.IsEnable, {this, &SettingsToggleView::SetState});
}

/// The label of the current state is the bright one.
void SettingsToggleView::SetState(const bool& isEnabled) {
    const SettingsToggleState& state = isEnabled ? onState : offState;
    toggleIcon->SetSprite(state.Sprite);
    toggleIcon->Rect().AnchoredPosition = state.Position;
    onStateLabel->SetColor(isEnabled ? onState.Color : offState.Color);
    offStateLabel->SetColor(isEnabled ? offState.Color : onState.Color);
}

}  // namespace game
