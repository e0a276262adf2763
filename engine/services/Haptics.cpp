/*
 * Turns haptic calls into rumble of the connected gamepads through SDL. Presets, emphases,
 * constant effects and patterns all end in Shake, which splits the strength between the two
 * motors. Patterns run in a coroutine, and _pattern holds the number of the current one: raising
 * it makes an older pattern stop after its present wait.
 */
#include "engine/services/Haptics.h"

#include <SDL.h>

#include <algorithm>
#include <string>
#include <vector>

#include "engine/loop/Task.h"
#include "engine/loop/Waits.h"
#include "engine/program/Window.h"

namespace engine {
namespace {

struct Preset {
    std::string_view Name;
    float Strength;  // 0..1
    bool IsSharp;
    int Length;  // ms
};
constexpr Preset Presets[] = {
    {"Selection", 0.3f, true, 20},     {"Success", 0.6f, true, 120},    {"Warning", 0.7f, false, 180},
    {"Failure", 0.9f, false, 260},     {"LightImpact", 0.3f, true, 30}, {"MediumImpact", 0.6f, true, 50},
    {"HeavyImpact", 1.0f, false, 100}, {"RigidImpact", 0.8f, true, 30}, {"SoftImpact", 0.5f, false, 70},
};

/// Shakes the gamepads.
class GamepadHaptics final : public Haptics {
public:
    bool Initialise() override { return _isOurs = true; }
    void Release() override {
        // Must come first: once _isOurs is false, Shake does nothing and couldn't stop the motors.
        Cancel();
        _isOurs = false;
    }
    void Play(std::string_view preset) override {
        for (const Preset& known : Presets) {
            // "Success" at full level has strength 0.6 and frequency 0.8: the heavy motor gets 0.6
            // * 0.2 = 0.12 and the light one 0.48. An unknown name plays nothing.
            if (known.Name == preset) Shake(known.Strength * _level, known.IsSharp ? 0.8f : 0.2f, known.Length);
        }
    }
    void SetFallback(std::string_view preset) override { _fallback = preset; }
    void PlayClip(std::string_view) override { Play(_fallback); }  // a gamepad is too coarse for clips
    void PlayEmphasis(float amplitude, float frequency) override { Shake(amplitude, frequency, 40); }
    void PlayConstant(float amplitude, float frequency, float seconds) override {
        Shake(amplitude, frequency, static_cast<int>(seconds * 1000));
    }
    void SetClipLevel(float level) override { _level = std::clamp(level, 0.0f, 1.0f); }
    void SetClipFrequencyShift(float) override {}

    void Vibrate(int milliseconds) override {
        ++_pattern;
        Shake(1, 0.3f, milliseconds);
    }
    void Vibrate(std::span<const int> pattern, int repeat) override {
        // The pattern is copied, because the coroutine goes on after the caller's span may be
        // gone.
        PlayPattern({pattern.begin(), pattern.end()}, repeat, ++_pattern).Forget();
    }
    void Cancel() override {
        ++_pattern;
        Shake(0, 0, 0);
    }

private:
    /// Low frequencies go to the heavy motor.
    void Shake(float amplitude, float frequency, int milliseconds) const {
        if (!_isOurs || !Window::IsOpen() || Window::IsHidden()) return;
        auto power = [amplitude](float share) {
            return static_cast<Uint16>(std::clamp(amplitude * share, 0.0f, 1.0f) * 65535);
        };
        for (int i = 0; i < SDL_NumJoysticks(); ++i) {
            SDL_GameController* pad = SDL_GameControllerFromInstanceID(SDL_JoystickGetDeviceInstanceID(i));
            // SDL finds only controllers that have been opened; other joysticks are skipped.
            if (pad == nullptr) continue;
            SDL_GameControllerRumble(pad, power(1 - frequency), power(frequency),
                                     static_cast<Uint32>(std::max(milliseconds, 0)));
        }
    }

    Task<> PlayPattern(std::vector<int> pattern, int repeat, int number) {
        for (std::size_t i = 0; i < pattern.size(); ++i) {
            // Even entries are pauses, odd ones vibrate: {0, 100, 50, 200} shakes for 100 ms,
            // rests for 50 and shakes for 200.
            if (i % 2 == 1) Shake(1, 0.3f, pattern[i]);
            co_await RealSeconds{static_cast<float>(std::max(pattern[i], 0)) / 1000};
            if (number != _pattern) co_return;  // another one is playing
            // One less than the wanted entry, as ++i follows; for repeat 0 the unsigned value
            // wraps round and comes back to 0. A negative repeat plays the pattern once.
            if (i + 1 == pattern.size() && repeat >= 0) i = static_cast<std::size_t>(repeat) - 1;
        }
    }

    bool _isOurs = true;
    float _level = 1;
    std::string _fallback;
    int _pattern = 0;
};

}  // namespace

Owned<Haptics> Haptics::MakeEveryday() { return MakeOwned<GamepadHaptics>(); }

}  // namespace engine
