#pragma once
#include <algorithm>
#include <cmath>
#include <span>
#include <vector>

namespace sounds {

/// How loud the loudest fifth of a second sounds to people, in dB below a full-scale square wave. `samples` may have
/// several channels, interleaved.
inline float LoudnessOf(std::span<const float> samples, int channels, float rate) {
    std::size_t window = static_cast<std::size_t>(rate * 0.2f) * static_cast<std::size_t>(channels);
    double sum = 0, loudest = 0;
    std::vector<float> squares(samples.size());
    for (int channel = 0; channel < channels; ++channel) {
        float low = 0, lower = 0;  // ears hear little below 100 Hz, and more above 2000
        for (std::size_t i = static_cast<std::size_t>(channel); i < samples.size(); i += channels) {
            low += (samples[i] - low) * 0.012f;
            float clear = samples[i] - low;
            lower += (clear - lower) * 0.25f;
            float heard = clear + 0.6f * (clear - lower);
            squares[i] = heard * heard;
        }
    }
    for (std::size_t i = 0; i < squares.size(); ++i) {
        sum += squares[i];
        if (i >= window) sum -= squares[i - window];
        loudest = std::max(loudest, sum);
    }
    return 10 * std::log10(std::max(static_cast<float>(loudest / static_cast<double>(window)), 1e-9f));
}

}  // namespace sounds
