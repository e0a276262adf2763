/*
 * Turns small formulas into float samples, 44,100 for each second. The plain functions shape
 * loudness and pitch from a time alone, while Filter, Saw and Room keep state that moves on by one
 * sample per call, so each voice needs its own instance, called in sample order. Render and
 * RenderLoop call a body for sample after sample and collect the results. Mix then lays finished
 * pieces over each other.
 */
#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <cstddef>
#include <cstdint>
#include <vector>

// Building blocks for sounds.

namespace sounds {

constexpr float Rate = 44100;  // samples per second
constexpr float Pi = 3.14159265f;
using Samples = std::vector<float>;

// Drops the fraction of a sample: 0.0297 s is 1309.77 samples, so 1309. Seconds must not be
// negative, as the result is unsigned.
inline std::size_t CountOf(float seconds) { return static_cast<std::size_t>(seconds * Rate); }

/// Halves every `half` seconds; 0 before its start.
inline float Decay(float t, float half) { return t < 0 ? 0 : std::exp2(-t / half); }
inline float Rise(float t, float seconds) { return std::clamp(t / seconds, 0.0f, 1.0f); }
inline float Sine(float turns) { return std::sin(2 * Pi * (turns - std::floor(turns))); }
inline float Push(float x) { return std::tanh(x); }

class Noise {
public:
    // The state must not be 0: shifts and xors would keep it there for good.
    explicit Noise(std::uint32_t seed) : _state(seed * 2654435761u + 12345u) {}
    float operator()() { return static_cast<float>(static_cast<std::int32_t>(Next())) / 2147483648.0f; }  // -1..1
    float Between(float low, float high) { return low + (high - low) * ((*this)() * 0.5f + 0.5f); }

private:
    std::uint32_t Next() {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        return _state ^= _state << 5;
    }
    std::uint32_t _state;
};

/// Lets part of the spectrum through; the cutoff may change with every sample.
struct Filter {
    float Low = 0, Band = 0, High = 0;
    // High is solved from in - k * Band - Low, with Band and Low written out in terms of High, so
    // there is no delay of a sample inside the loop. The clamp keeps the tangent finite. Band may
    // be scaled only after both states are updated, because they need the unscaled value.
    void Step(float in, float cutoff, float sharpness = 0.7f) {
        float g = std::tan(Pi * std::clamp(cutoff, 10.0f, Rate * 0.45f) / Rate), k = 1 / sharpness;
        High = (in - (g + k) * _first - _second) / (1 + g * (g + k));
        Band = g * High + _first;
        Low = g * Band + _second;
        _first = g * High + Band;
        _second = g * Band + Low;
        Band *= k;  // keeps the loudness at the middle of the band
    }
    float LowOf(float in, float cutoff, float sharpness = 0.7f) { return Step(in, cutoff, sharpness), Low; }
    float BandOf(float in, float cutoff, float sharpness = 0.7f) { return Step(in, cutoff, sharpness), Band; }
    float HighOf(float in, float cutoff, float sharpness = 0.7f) { return Step(in, cutoff, sharpness), High; }

private:
    float _first = 0, _second = 0;
};

/// A sawtooth wave without the harsh frequencies too high to record.
class Saw {
public:
    explicit Saw(float phase = 0) : _phase(phase) {}
    // The jump from 1 to -1 is rounded over one step on each side. Right after the wrap u runs
    // from 0 to 1, right before it from -1 to 0, and both curves meet at 0 on the jump itself. The
    // phase stays in 0..1.
    float operator()(float frequency) {
        float step = frequency / Rate;
        _phase += step;
        _phase -= std::floor(_phase);
        float value = 2 * _phase - 1;
        if (_phase < step) {
            float u = _phase / step;
            value -= u + u - u * u - 1;
        } else if (_phase > 1 - step) {
            float u = (_phase - 1) / step;
            value -= u * u + u + u + 1;
        }
        return value;
    }

private:
    float _phase;
};

template <class Body> Samples Render(float seconds, Body&& body) {
    Samples samples(CountOf(seconds));
    for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = body(static_cast<float>(i) / Rate);
    return samples;
}

/// A seamless loop: it is calculated twice, the second time starting in the state at the end of the first.
template <class Body> Samples RenderLoop(float seconds, Body&& body) {
    // The body gets the index, not the time, so that it can read noise made beforehand. Noise
    // drawn inside the body would differ between the passes, and the end would no longer fit the
    // start.
    Samples samples(CountOf(seconds));
    for (int pass = 0; pass < 2; ++pass) {
        for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = body(i);
    }
    return samples;
}

// Grows the target with silence where needed and never shortens it.
inline void Mix(Samples& into, const Samples& what, float at, float gain = 1) {
    std::size_t first = CountOf(at);
    into.resize(std::max(into.size(), first + what.size()));
    for (std::size_t i = 0; i < what.size(); ++i) into[first + i] += what[i] * gain;
}

/// The ring of something hard: tones that fade one by one.
struct Mode {
    float Frequency, Half, Gain;  // Hz, s
};
inline float Ring(float t, const std::vector<Mode>& modes) {
    if (t < 0) return 0;
    float sum = 0;
    for (const Mode& mode : modes) sum += Sine(mode.Frequency * t) * Decay(t, mode.Half) * mode.Gain;
    return sum;
}
inline std::vector<Mode> Detuned(std::vector<Mode> modes, Noise& noise, float share) {
    for (Mode& mode : modes) {
        mode.Frequency *= 1 + noise() * share;
        mode.Gain *= 1 + noise() * 0.3f;
    }
    return modes;
}

/// Many echoes that get duller: a room, or a street.
class Room {
public:
    // Longer lines lose more per trip, so all of them fade equally fast. With size 2.2 and half
    // 0.5 the first line lasts 0.065 s and keeps 0.913 per trip. Each line needs at least one
    // sample, since its length is a divisor later.
    Room(float size, float half, float damping) : _damping(damping) {
        constexpr std::array<float, 8> Lengths{0.0297f, 0.0371f, 0.0411f, 0.0437f, 0.0533f, 0.0617f, 0.0713f, 0.0797f};
        for (std::size_t i = 0; i < Lengths.size(); ++i) {
            _lines[i].resize(CountOf(Lengths[i] * size));
            _gains[i] = Decay(Lengths[i] * size, half);
        }
    }
    struct Out {
        float Left, Right;
    };
    Out operator()(float in) {
        std::array<float, 8> taps{};
        float sum = 0;
        for (std::size_t i = 0; i < 8; ++i) {
            float value = _lines[i][_at[i]];
            _dull[i] += (value - _dull[i]) * (1 - _damping);
            taps[i] = _dull[i] * _gains[i];
            sum += taps[i];
        }
        // Needs the sum of all taps, hence the second loop. Taking off a quarter of the sum
        // spreads each echo over all eight lines without adding energy.
        for (std::size_t i = 0; i < 8; ++i) {
            _lines[i][_at[i]] = in + taps[i] - sum * 0.25f;
            _at[i] = (_at[i] + 1) % _lines[i].size();
        }
        return {taps[0] - taps[2] + taps[4] - taps[6], taps[1] - taps[3] + taps[5] - taps[7]};
    }

private:
    std::array<Samples, 8> _lines;
    std::array<std::size_t, 8> _at{};
    std::array<float, 8> _gains{}, _dull{};
    float _damping;
};

}  // namespace sounds
