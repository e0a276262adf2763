#pragma once
#include <string_view>

namespace game {

struct HapticEffectPreset;

enum class VibrateType { Default = 1, Peek = 2, Pop = 4, Cancelled = 8, TryAgain = 16, Failed = 32 };

/// What the player feels, if he has not switched it off.
struct HapticPlayback {
    static bool Enabled();
    static void SetEnabled(bool enabled);  // kept in the preferences
    static void SetDefault(bool enabled);  // changes nothing that was kept before

    static void Play(VibrateType type);
    static void Play(std::string_view preset);
    static void Play(const HapticEffectPreset& effectPreset, float amplitude);

    static bool PlayEmphasis, PlayConstant;  // in place of what is authored
    static float FrequencyShift;
    static float ConstantDuration;  // s
};

}  // namespace game
