#include "game/vehicles/looks/LightObject.h"

#include "engine/animation/Animator.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace game {
namespace {

constexpr int LightIsOnParameter = NameHash("LightIsOn"), IsBrokenParameter = NameHash("IsBroken");

Color Mix(Color from, Color to, float share) {
    return {Lerp(from.R, to.R, share), Lerp(from.G, to.G, share), Lerp(from.B, to.B, share), Lerp(from.A, to.A, share)};
}

}  // namespace

DESCRIBE_DERIVED(LightObject, GlassDO, CarLightType, LightGO, OnLightMaterial, IsSoftSwitch, OnSwitchSpeed,
                 OffSwitchSpeed, Intensity, EnableOnStart)

void LightObject::InitDamageObject() {
    GlassDO::InitDamageObject();
    _lightsAnimator = Object().Get<Animator>();
}

void LightObject::OnStart() {
    _lightIsOn = !EnableOnStart;
    Switch(EnableOnStart, true);
}

void LightObject::TryInitSoftSwitch() {
    if (!IsSoftSwitch || _materialForSoftSwitch != nullptr) return;
    InitDamageObject();
    if (!Renderer || OnLightMaterial == nullptr) return;
    _materialForSoftSwitch = OnLightMaterial->Copy();
    SetGlass(_materialForSoftSwitch.get());
}

void LightObject::Switch(bool value, bool forceSwitch) {
    value = value && !IsDead();
    if (value == _lightIsOn) return;
    _lightIsOn = value;
    if (IsSoftSwitch && Renderer) {
        _softSwitch.Stop();
        if (_materialForSoftSwitch != nullptr && IsActiveAndEnabled()) {
            _softSwitch = StartRoutine(SoftSwitch(_lightIsOn, forceSwitch));
        }
    } else if (!IsDead()) {
        HardSwitch();
    }
    if (_lightsAnimator && !IsDead()) _lightsAnimator->SetBool(LightIsOnParameter, _lightIsOn);
}

void LightObject::HardSwitch() {
    if (OnLightMaterial != nullptr) SetGlass(_lightIsOn ? OnLightMaterial : DefaultGlassMaterial());
    if (LightGO) LightGO->SetActive(_lightIsOn);
}

Routine LightObject::SoftSwitch(bool value, bool forceSwitch) {
    const Color start = value ? Color{0, 0, 0, Intensity} : Color{1, 1, 1, 1};
    const Color target = value ? Color{Intensity, Intensity, Intensity, Intensity} : Color{0, 0, 0, 1};
    if (!value && LightGO) LightGO->SetActive(false);
    if (!forceSwitch) {
        for (float share = 0; share < 1; share += (value ? OnSwitchSpeed : OffSwitchSpeed) * Clock::Delta()) {
            SetGlow(Mix(start, target, share));
            co_await NextFrame{};
        }
    }
    if (value && LightGO) LightGO->SetActive(true);
    SetGlow(target);
}
void LightObject::SetGlow(Color color) { _materialForSoftSwitch->SetColor("_EmissionColor", color); }

void LightObject::DoDeath() {
    GlassDO::DoDeath();
    if (_lightsAnimator) _lightsAnimator->SetBool(IsBrokenParameter, true);
    if (LightGO) LightGO->SetActive(false);
}
void LightObject::RestoreObject() {
    GlassDO::RestoreObject();
    if (_lightsAnimator) _lightsAnimator->SetBool(IsBrokenParameter, false);
    if (_materialForSoftSwitch == nullptr) return HardSwitch();
    SetGlass(_materialForSoftSwitch.get());
    if (LightGO) LightGO->SetActive(_lightIsOn);
}

}  // namespace game
