#include "engine/camera/CameraShake.h"

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

namespace engine {

DESCRIBE(CameraShake, Turn, Shift, Frequency, Seconds)

void CameraShake::Shake(float strength, float seconds) {
    // A light blow does not end a strong shake.
    const float now = _length > 0 ? _strength * _left / _length : 0;
    if (strength <= now || seconds <= 0) return;
    _strength = std::min(strength, 3.0f);
    _length = _left = seconds;
}

void CameraShake::OnStage(RigCamera&, RigStage stage, RigState& state, float seconds) {
    if (stage != RigStage::Noise || _left <= 0) return;
    _left = std::max(_left - seconds, 0.0f);
    _time += seconds;
    const float strength = _strength * (_left / _length) * (_left / _length);
    auto wave = [&](float pitch, float start) {
        return std::sin(_time * Frequency * 6.2832f * pitch + start) * strength;
    };
    state.OrientationCorrection = state.OrientationCorrection *
                                  FromEuler({wave(1, 0) * Turn, wave(0.83f, 1) * Turn, wave(0.61f, 2) * Turn * 0.5f});
    state.PositionCorrection += state.RawOrientation * Vector3{wave(0.71f, 3), wave(0.94f, 4), 0} * Shift;
}

}  // namespace engine
