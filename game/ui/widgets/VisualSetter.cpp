/*
 * Switches a provider between palettes, at once or by a blend over several frames. NextVisual
 * picks an index and stores it, UpdateVisual has PrepareVisual hand the palette to the provider,
 * and then SetVisual moves the share from 0 to 1. In automatic mode with blending, NextVisual also
 * schedules its own next call.
 */
#include "game/ui/widgets/VisualSetter.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/common/routines/CoroutineExtention.h"

namespace game {

void VisualProvider::Prepare(const Palette* newPalette) {
    // The first palette has no predecessor, so it serves as both ends and its blend shows no
    // change.
    previousPalette = currentPalette == nullptr ? newPalette : currentPalette;
    currentPalette = newPalette;
}

void VisualSetter::OnStart() {
    if (!autoSetVisual) return;
    // Makes the linear step begin at the first palette: (-1 + 1) % count is 0.
    _currentVisual.SetValue(-1);
    NextVisual();
}

void VisualSetter::NextVisual() {
    auto count = static_cast<int>(palettes.size());
    if (count > 0 && switchMethod != SwitchMethod::None) {
        // With 3 palettes, the linear step after index 2 is (2 + 1) % 3 = 0.
        int next =
            switchMethod == SwitchMethod::Random ? Random::Range(0, count) : (_currentVisual.Value() + 1) % count;
        _currentVisual.SetValue(next);
        UpdateVisual(next);
    }
    if (!autoSetVisual || instantSwith) return;
    constexpr float Pause = 0.1f;  // s, between two blends
    // Waiting longer than the blend lets it finish before the next one starts.
    CoroutineExtention::WaitAndStart(this, switchDuration + Pause, {this, &VisualSetter::NextVisual});
}

void VisualSetter::UpdateVisual(int index) {
    PrepareVisual(index);
    if (instantSwith) {
        SetVisual(1);
        return;
    }
    _coroutine.Stop();
    _coroutine = StartRoutine(Blend());
}
void VisualSetter::UpdateVisual(const Palette* palette) {
    // A palette that isn't listed gives an index equal to the list's size, which PrepareVisual
    // ignores.
    UpdateVisual(static_cast<int>(std::find(palettes.begin(), palettes.end(), palette) - palettes.begin()));
}

void VisualSetter::PrepareVisual(int index) {
    if (index < 0 || index >= static_cast<int>(palettes.size())) return;
    _currentPalette = palettes[static_cast<std::size_t>(index)];
    if (provider) provider->Prepare(_currentPalette);
}

void VisualSetter::SetVisual(float value) {
    if (provider) provider->SetVisual(value);
}

Routine VisualSetter::Blend() {
    float share = 0;
    for (float time = 0; share < 1; time += Clock::Delta()) {
        // A duration of zero or less goes straight to 1, avoiding a division by zero.
        share = switchDuration > 0 ? std::min(time / switchDuration, 1.0f) : 1;
        SetVisual(share);
        co_await NextFrame{};
    }
}

void VisualSetter::UpdateCurrentPalette() {
    if (_currentPalette != nullptr && provider) provider->SaveToPalette(*_currentPalette);
}

DESCRIBE(VisualProvider)
DESCRIBE(VisualSetter, autoSetVisual, switchMethod, instantSwith, switchDuration, provider, palettes)

}  // namespace game
