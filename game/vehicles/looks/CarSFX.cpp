/*
 * Plays a car's engine, turbo, boost and backfire sounds. OnStart finds the car, checks which
 * sounds it can have, subscribes to its events and builds one audio source per engine clip. After
 * that UpdateView sets pitch and volume from the car's state, and the events play the one-off
 * clips. The engine has either a single source or several layers blended by engine speed. A flag
 * remembers that the engine is sounding, so that its sound can run down after the engine stops.
 */
#include "game/vehicles/looks/CarSFX.h"

#include <algorithm>
#include <array>

#include "engine/audio/AudioSource.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/simulation/CarController.h"

namespace game {

DESCRIBE_DERIVED(CarSFX, VehicleSFX, EngineSourceRef, StartEngineClip, StopEngineClip, LowEngineClip, MediumEngineClip,
                 HighEngineClip, MinEnginePitch, MaxEnginePitch, TurboSource, TurboBlowOffClip, MaxBlowOffVolume,
                 MinTimeBetweenBlowOffSounds, MaxTurboVolume, MinTurboPith, MaxTurboPith, BoostSource, BackFireClips)

void CarSFX::OnStart() {
    VehicleSFX::OnStart();
    _car = dynamic_cast<CarController*>(Vehicle());
    if (!_car) {
        Log::Error("[" + Object().Name() + "] CarSFX without CarController in parent");
        return SetEnabled(false);
    }
    _hasBoost = _car->Engine.EnableBoost && IsUsable(BoostSource);
    if (!_hasBoost && BoostSource) BoostSource->Stop();
    _hasTurbo = _car->Engine.EnableTurbo && IsUsable(TurboSource);
    if (!_hasTurbo && TurboSource) TurboSource->Stop();
    // Subscribed only if there are clips, because OnBackFire picks one of them at random.
    if (!BackFireClips.empty()) _car->BackFireAction().Add({this, &CarSFX::OnBackFire});
    _car->OnStartEngineAction().Add({this, &CarSFX::OnStartEngine});
    _car->OnStopEngineAction().Add({this, &CarSFX::OnStopEngine});
    if (IsUsable(EngineSourceRef)) SetUpEngine();
    // Has to be decided after SetUpEngine, which fills the list of layers; the single source is
    // used only if there were no clips to layer.
    _isSingleEngineSound = _engineSources.empty() && IsUsable(EngineSourceRef);
}

void CarSFX::SetUpEngine() {
    std::vector<AudioClip> layers;
    for (const AudioClip& clip : {LowEngineClip, MediumEngineClip, HighEngineClip}) {
        if (!clip.IsMissing()) layers.push_back(clip);
    }
    // Each number is the share of the engine speed range at which a layer's full volume ends: with
    // three clips the low one up to 0.3, the medium one up to 0.6, the high one up to the top.
    if (layers.size() == 3) _engineSourcesRanges = {0.3f, 0.6f, 1};
    if (layers.size() == 2) _engineSourcesRanges = {0.3f, 1};
    SceneObject& source = EngineSourceRef->Object();
    Transform* parent = source.GetTransform().Parent();
    bool isUsed = layers.empty();
    for (std::size_t i = 0; i < layers.size(); ++i) {
        AudioSource* layer = EngineSourceRef.Get();
        // The existing source serves as the first layer that has its clip, and the other layers
        // are copies of it. If two layers have the same clip, the second still gets its own copy.
        if (layer->Clip == layers[i] && !isUsed) {
            isUsed = true;
            if (parent != nullptr) source.GetTransform().SetSiblingIndex(parent->ChildCount() - 1);
        } else {
            layer = SceneObject::Clone(source, parent)->Get<AudioSource>();
            layer->Clip = layers[i];
            layer->Play();
        }
        layer->Object().SetName("Engine source (" + std::to_string(i) + ")");
        _engineSources.emplace_back(layer);
    }
    if (!_car->EngineIsOn()) {
        EngineSourceRef->Pitch = 0;
        for (const Ref<AudioSource>& layer : _engineSources) layer->Pitch = 0;
    }
    // Only now can an unused source go, since the layers were copied from it and its pitch was set
    // just above.
    if (!isUsed) source.Destroy();
}

void CarSFX::UpdateView() {
    VehicleSFX::UpdateView();
    if (!_car || !IsActiveAndEnabled()) return;
    // A simplified car gets no turbo or boost updates, but its engine is still heard.
    if (!_car->IsSimplify()) {
        if (_hasTurbo) UpdateTurbo();
        if (_hasBoost) UpdateBoost();
    }
    if (_car->EngineIsOn()) {
        UpdateEngine();
    } else if (_isEngineSoundPlaying) {
        StopEngineSlowly();
    }
}

// ---- engine

void CarSFX::UpdateEngine() {
    _isEngineSoundPlaying = true;
    // Idle speed gives 0 and top speed 1: between 1000 and 7000 rpm, 4000 gives 0.5 and so a pitch
    // halfway between the two limits.
    const float revs = InverseLerp(_car->MinRPM(), _car->MaxRPM(), _car->EngineRPM());
    const float pitch = Lerp(MinEnginePitch, MaxEnginePitch, revs);
    if (_isSingleEngineSound && EngineSourceRef) {
        if (!EngineSourceRef->IsPlaying()) EngineSourceRef->Play();
        EngineSourceRef->Pitch = pitch;
    }
    if (_engineSources.size() < 2) return;
    for (std::size_t i = 0; i < _engineSources.size(); ++i) {
        if (!_engineSources[i]) continue;
        AudioSource& layer = *_engineSources[i];
        layer.Pitch = pitch;
        layer.Volume = VolumeOfLayer(i, revs);
        const bool isHeard = layer.Volume > 0.001f;
        if (isHeard && !layer.IsPlaying()) layer.Play();
        if (!isHeard && layer.IsPlaying()) layer.Stop();
    }
}

// A layer fades in over the 0.2 before its range and fades out over the 0.3 after it. With three
// layers at 0.5, the low one has (0.3 + 0.3 - 0.5) / 0.3, about 0.33, the medium one 1 and the
// high one (0.5 - 0.6 + 0.2) / 0.2 = 0.5.
float CarSFX::VolumeOfLayer(std::size_t layer, float revs) const {
    if (layer > 0 && revs < _engineSourcesRanges[layer - 1]) {
        return Clamp01((revs - _engineSourcesRanges[layer - 1] + 0.2f) / 0.2f);
    }
    if (revs > _engineSourcesRanges[layer]) return Clamp01((_engineSourcesRanges[layer] + 0.3f - revs) / 0.3f);
    return 1;
}

void CarSFX::StopEngineSlowly() {
    const Ref<AudioSource>& main = _isSingleEngineSound     ? EngineSourceRef
                                   : _engineSources.empty() ? nullptr
                                                            : _engineSources[0];
    if (!main) return;
    // The pitch sinks along with the engine speed, by at most 1 a second. With a lowest pitch of
    // 0.5 and an idle speed of 1000 rpm, 400 rpm aims at 0.2. The sound ends only when the pitch
    // reaches 0; an idle speed of 0 aims there directly and avoids dividing by zero.
    const float target = MinEnginePitch * (_car->MinRPM() > 0 ? Clamp01(_car->EngineRPM() / _car->MinRPM()) : 0);
    main->Pitch = MoveTowards(main->Pitch, target, Clock::Delta());
    if (main->Pitch == 0) {
        main->Stop();
        _isEngineSoundPlaying = false;
    }
    for (const Ref<AudioSource>& layer : _engineSources) {
        // Only the main source runs down; the other layers stop at once.
        if (!layer || layer == main) continue;
        layer->Pitch = main->Pitch;
        layer->Stop();
    }
}

void CarSFX::OnStartEngine(float) {
    constexpr float Rolls = 1;  // m/s: traffic arrives with its engine already running
    if (_car->CurrentSpeed() < Rolls) PlayOnce(StartEngineClip);
}
void CarSFX::OnStopEngine() {
    if (_isEngineSoundPlaying) PlayOnce(StopEngineClip);  // parked cars get this call too
}
void CarSFX::OnBackFire() { PlayOnce(Random::OneOf(BackFireClips)); }

// ---- turbo and boost

void CarSFX::UpdateTurbo() {
    const float turbo = Clamp01(_car->CurrentTurbo());
    TurboSource->Volume = MaxTurboVolume * turbo;
    TurboSource->Pitch = Lerp(MinTurboPith, MaxTurboPith, turbo);
    // The blow-off needs pressure above 0.2, and either the throttle nearly released or a gear
    // change, and enough time since the last one. Without that pause it would start anew every
    // frame while the pressure lasts.
    if (_car->CurrentTurbo() <= 0.2f || (_car->CurrentAcceleration() >= 0.2f && !_car->InChangeGear()) ||
        Clock::RealTime() - _lastBlowOffTime <= MinTimeBetweenBlowOffSounds) {
        return;
    }
    PlayOnce(TurboBlowOffClip, MaxBlowOffVolume * _car->CurrentTurbo());
    _lastBlowOffTime = Clock::RealTime();
}
void CarSFX::UpdateBoost() {
    // Checks whether it is playing already, so that a long boost doesn't restart the sound every
    // frame.
    if (_car->InBoost() && !BoostSource->IsPlaying()) BoostSource->Play();
    if (!_car->InBoost() && BoostSource->IsPlaying()) BoostSource->Stop();
}

}  // namespace game
