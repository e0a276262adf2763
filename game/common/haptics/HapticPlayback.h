#pragma once
#include <string_view>

namespace game {

struct HapticEffectPreset;

enum class VibrateType { Default = 1, Peek = 2, Pop = 4, Cancelled = 8, TryAgain = 16, Failed = 32 };

/// Vibrations that the player feels, unless he has switched them off.
struct HapticPlayback {
    static bool Enabled();
    static void SetEnabled(bool enabled);  // saved in the preferences
    static void SetDefault(bool enabled);  // only used if nothing was saved before

    static void Play(VibrateType type);
    static void Play(std::string_view preset);
    static void Play(const HapticEffectPreset& effectPreset, float amplitude);

    static bool PlayEmphasis, PlayConstant;  // override the authored effects
    static float FrequencyShift;
    static float ConstantDuration;  // s
};

}  // namespace game
