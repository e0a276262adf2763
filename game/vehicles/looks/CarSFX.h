#pragma once
#include "game/vehicles/looks/VehicleSFX.h"

namespace game {

class CarController;

/// The sounds of a vehicle with an engine.
class CarSFX : public VehicleSFX {
public:
    Ref<AudioSource> EngineSourceRef;
    AudioClip StartEngineClip, StopEngineClip;
    AudioClip LowEngineClip, MediumEngineClip, HighEngineClip;  // layers by engine speed; none: the source's own clip
    float MinEnginePitch = 0.5f, MaxEnginePitch = 1.5f;
    Ref<AudioSource> TurboSource;
    AudioClip TurboBlowOffClip;
    float MaxBlowOffVolume = 0.5f;
    float MinTimeBetweenBlowOffSounds = 1;  // s
    float MaxTurboVolume = 0.5f;
    float MinTurboPith = 0.5f, MaxTurboPith = 1.5f;
    Ref<AudioSource> BoostSource;
    std::vector<AudioClip> BackFireClips;

    CarController* Car() const { return _car.Get(); }
    void UpdateView() override;

protected:
    void OnStart() override;

private:
    void SetUpEngine();
    void UpdateEngine();
    void StopEngineSlowly();
    float VolumeOfLayer(std::size_t layer, float revs) const;
    void UpdateTurbo();
    void UpdateBoost();
    void OnBackFire();
    void OnStartEngine(float delay);
    void OnStopEngine();

    Ref<CarController> _car;
    bool _isSingleEngineSound = false;
    bool _isEngineSoundPlaying = false;
    bool _hasTurbo = false, _hasBoost = false;
    float _lastBlowOffTime = 0;                  // real time
    std::vector<float> _engineSourcesRanges{1};  // share of the revs up to which each layer dominates
    std::vector<Ref<AudioSource>> _engineSources;

    DESCRIBED(CarSFX)
};

}  // namespace game
