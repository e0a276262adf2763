#pragma once
#include <span>
#include <string_view>

#include "engine/services/OutsideService.h"

namespace engine {

/// Vibration: of the phone, or of gamepads on a desktop.
class Haptics : public OutsideService<Haptics> {
public:
    virtual bool Initialise() = 0;  // false: there is none, or something else is using it
    virtual void Release() = 0;

    /// "Selection", "Success", "Warning", "Failure", "LightImpact", "MediumImpact", "HeavyImpact", "RigidImpact",
    /// "SoftImpact"; others do nothing.
    virtual void Play(std::string_view preset) = 0;
    virtual void SetFallback(std::string_view preset) = 0;  // for devices that can't play clips
    virtual void PlayClip(std::string_view name) = 0;
    virtual void PlayEmphasis(float amplitude, float frequency) = 0;
    virtual void PlayConstant(float amplitude, float frequency, float seconds) = 0;
    virtual void SetClipLevel(float level) = 0;
    virtual void SetClipFrequencyShift(float shift) = 0;

    // direct control of the motor
    virtual void Vibrate(int milliseconds) = 0;
    /// Alternating pauses and pulses, ms. `repeat`: the index from which it repeats; -1: plays once.
    virtual void Vibrate(std::span<const int> pattern, int repeat) = 0;
    virtual void Cancel() = 0;

    static Owned<Haptics> MakeEveryday();
};

}  // namespace engine
