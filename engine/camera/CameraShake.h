#pragma once
#include "engine/camera/RigExtension.h"

namespace engine {

/// Shakes the picture after blows, explosions and hard landings.
class CameraShake : public RigExtension {
public:
    float Turn = 1.6f;      // degrees at a strength of 1
    float Shift = 0.06f;    // m at a strength of 1
    float Frequency = 11;   // 1/s
    float Seconds = 0.35f;  // if a shake has no length of its own

    void Shake(float strength) { Shake(strength, Seconds); }
    void Shake(float strength, float seconds);
    void OnStage(RigCamera& camera, RigStage stage, RigState& state, float seconds) override;

private:
    float Left() const;  // s

    // Based on the clock, so cameras that blend into each other shake as one.
    float _strength = 0, _length = 0, _start = 0;  // s, game time

    DESCRIBED(CameraShake)
};

}  // namespace engine
