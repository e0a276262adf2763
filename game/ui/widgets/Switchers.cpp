#include "game/ui/widgets/Switchers.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/base/Gradient.h"
#include "engine/base/Math.h"
#include "engine/render/Environment.h"
#include "engine/render/Light.h"
#include "engine/render/Material.h"

namespace game {

void AmbientSwitcher::SetVisual(float value) const { Environment::SetAmbient(Lerp(_prev, _next, value)); }

void DirectionLightSwitcher::SetVisual(float value) const {
    if (!_dirLight) return;
    _dirLight->GetTransform().SetRotation(FromEuler(Lerp(_prev.lightRotation, _next.lightRotation, value)));
    _dirLight->Intensity = Lerp(_prev.lightIntencity, _next.lightIntencity, value);
    _dirLight->Tone = Lerp(_prev.lightColor, _next.lightColor, value);
}

void MaterialsSwitcher::SetVisual(float value) const {
    for (std::size_t i = 0; i < std::min(_prev.colors.size(), _next.colors.size()); ++i) {
        _material->SetColor(_next.colors[i].colorField, Lerp(_prev.colors[i].color, _next.colors[i].color, value));
    }
    for (std::size_t i = 0; i < std::min(_prev.floats.size(), _next.floats.size()); ++i) {
        _material->SetFloat(_next.floats[i].floatField, Lerp(_prev.floats[i].value, _next.floats[i].value, value));
    }
}

std::vector<MaterialColor> MaterialsSwitcher::GetColorFields(std::span<const std::string> fields) const {
    std::vector<MaterialColor> colors;
    for (const std::string& field : fields) colors.push_back({field, _material->GetColor(field)});
    return colors;
}
std::vector<MaterialFloat> MaterialsSwitcher::GetFloatFields(std::span<const std::string> fields) const {
    std::vector<MaterialFloat> floats;
    for (const std::string& field : fields) floats.push_back({field, _material->GetFloat(field)});
    return floats;
}

void FlashLightController::OnEnabled() { FlashLampSwitcher::Instance().AddLight(this); }
void FlashLightController::OnDisabled() {
    Ref<FlashLampSwitcher> switcher;
    if (FlashLampSwitcher::TryFindInstance(switcher)) switcher->RemoveLight(this);
}
void FlashLightController::SetState(bool on) {
    for (const Ref<Light>& light : flashlight) {
        if (light) light->SetEnabled(on);
    }
}
void FlashLightController::SetIntensity(float value) {
    constexpr float FullIntensity = 15;
    for (const Ref<Light>& light : flashlight) {
        if (light) light->Intensity = value * FullIntensity;
    }
}

void FlashLampSwitcher::Prepare(TimeState prev, TimeState next) {
    _prevFlashState = prev == TimeState::Night;
    _currentFlashState = next == TimeState::Night;
    if (!_prevFlashState) SetActiveLight(_currentFlashState, 0);
}

void FlashLampSwitcher::SetVisual(float value) {
    if (!_prevFlashState && !_currentFlashState) return;
    for (FlashLightController* lamp : _lights) lamp->SetIntensity(_prevFlashState ? 1 - value : value);
}

void FlashLampSwitcher::SetActiveLight(bool state, float intensity) {
    for (auto lamp = _lights.rbegin(); lamp != _lights.rend(); ++lamp) {
        (*lamp)->SetIntensity(intensity);
        (*lamp)->SetState(state);
    }
}

void FlashLampSwitcher::AddLight(FlashLightController* lamp) {
    if (_prevFlashState == _currentFlashState) lamp->SetState(_currentFlashState);
    _lights.push_back(lamp);
}
void FlashLampSwitcher::RemoveLight(FlashLightController* lamp) { std::erase(_lights, lamp); }

DESCRIBE(FlashLightController, flashlight)

}  // namespace game
