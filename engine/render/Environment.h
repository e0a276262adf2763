#pragma once
#include <optional>

#include "engine/base/Color.h"
#include "engine/base/Vector.h"

namespace engine {

/// Linear fog, which the game can set.
struct Fog {
    Color Tone;
    float Start = 35, End = 520;  // m
};

/// The light at a given hour. Strengths multiply the colours.
struct Mood {
    Color Sun, Sky, Ground, Zenith, Horizon, Shine;
    float SunStrength = 0, SkyStrength = 0, GroundStrength = 0, ZenithStrength = 0, HorizonStrength = 0,
          ShineStrength = 0;
    float FogStart = 0, FogEnd = 0, FogMost = 0, FogHeight = 0;  // m, m, 0..1, m
    float Lamps = 0;                                             // 0 off, 1 all on
    float Exposure = 1;
    float Wet = 0;                  // 0..1, of the road
    Vector3 SunDirection{0, 1, 0};  // towards the sun, or the moon

    static Mood At(float hour);  // 0..24
};

/// The world's weather and light as seen by cameras.
struct Environment {
    static float Hour();  // 0..24; noon at start
    static void SetHour(float hour);
    static Mood Now();  // the hour's, with the game's changes

    static bool IsFogOn();
    static void SetFogOn(bool on);
    static void SetFog(std::optional<Fog> fog);  // nothing: back to the hour's own
    static Fog GetFog();
    static std::optional<Fog> OwnFog();  // as set; nothing: the hour's
    /// The weather's fog as it is at noon: at other hours it changes the hour's own in the same proportion.
    static Fog NoonFog();
    static void SetNoonFog(Fog fog);
    static float Overcast();  // 0..1: clouds in front of the sun, from the CloudRenderer
    static float Wetness();   // 0..1, of the streets, in addition to the effect of clouds and hour
    static void SetWetness(float amount);
    static float Wind();  // m by which it moves the tops of trees; caused by clouds
    static Color Ambient();
    static void SetAmbient(std::optional<Color> color);
};

}  // namespace engine
