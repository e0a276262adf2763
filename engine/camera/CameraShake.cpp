/*
 * Shakes the camera with sine waves that fade out. Shake only stores strength, length and start;
 * OnStage works out the offset from the clock in the Noise stage and adds it to the state's
 * corrections.
 */
#include "engine/camera/CameraShake.h"

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "engine/loop/Clock.h"

namespace engine {

DESCRIBE(CameraShake, Turn, Shift, Frequency, Seconds)

float CameraShake::Left() const { return std::max(_start + _length - Clock::Time(), 0.0f); }

void CameraShake::Shake(float strength, float seconds) {
    // A light hit doesn't end a strong shake.
    const float now = _length > 0 ? _strength * Left() / _length : 0;
    // Refusing such lengths also keeps zero out of the divisions by _length.
    if (strength <= now || seconds <= 0) return;
    _strength = std::min(strength, 3.0f);
    _length = seconds;
    _start = Clock::Time();
}

void CameraShake::OnStage(RigCamera&, RigStage stage, RigState& state, float) {
    const float left = stage == RigStage::Noise ? Left() : 0;
    if (left <= 0) return;
    // Fades with the square of the time left: strength 2 is 0.5 at half time.
    const float strength = _strength * (left / _length) * (left / _length);
    auto wave = [&](float pitch, float start) {
        return std::sin((_length - left) * Frequency * 6.2832f * pitch + start) * strength;
    };
    state.OrientationCorrection = state.OrientationCorrection *
                                  FromEuler({wave(1, 0) * Turn, wave(0.83f, 1) * Turn, wave(0.61f, 2) * Turn * 0.5f});
    state.PositionCorrection += state.RawOrientation * Vector3{wave(0.71f, 3), wave(0.94f, 4), 0} * Shift;
}

}  // namespace engine
