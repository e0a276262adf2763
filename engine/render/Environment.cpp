/*
 * Computes the light and weather of the moment from a table of hours, the clouds and what the game
 * has set. Mood::At mixes two neighbouring rows of the table and places the sun or the moon. Now
 * starts from that and applies clouds, lightning, a Sun light, tint, ambient colour and fog in
 * this order, so later steps can replace the results of earlier ones. The setters just store into
 * s_settings, and Now works everything out afresh at each call.
 */
#include "engine/render/Environment.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <iterator>

#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"
#include "engine/render/CloudRenderer.h"
#include "engine/render/Light.h"
#include "engine/render/SkyRenderer.h"
#include "engine/scene/Transform.h"

namespace engine {
namespace {

// Red is the highest of the three bytes: 0xFFB27A gives 1, 0.698 and 0.478, with an alpha of 1.
constexpr Color Hex(unsigned rgb) {
    return {static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
            static_cast<float>(rgb & 255) / 255, 1};
}

struct Row {
    float Hour;
    Mood Look;
};

// Takes each colour next to its strength, then puts them in the order of Mood's fields, colours
// first. The result is filled by position, so a change to the order of those fields must be
// repeated here.
constexpr Mood Make(unsigned sun, float sunStrength, unsigned sky, float skyStrength, unsigned ground,
                    float groundStrength, unsigned zenith, float zenithStrength, unsigned horizon,
                    float horizonStrength, unsigned shine, float shineStrength, float start, float end, float most,
                    float height, float lamps, float exposure, float wet) {
    return {Hex(sun),    Hex(sky),       Hex(ground),    Hex(zenith),     Hex(horizon),  Hex(shine), sunStrength,
            skyStrength, groundStrength, zenithStrength, horizonStrength, shineStrength, start,      end,
            most,        height,         lamps,          exposure,        wet,           {0, 1, 0}};
}

// Everything changes evenly between two rows; the last row leads back to the first.
constexpr Mood Night = Make(0x9DB4F0, .22f, 0x5068A8, .70f, 0x4A4470, .42f, 0x0B1230, .80f, 0x35407A, .70f, 0x4060A0,
                            .10f, 20, 400, .90f, 60, 1, 1.05f, 1);
constexpr Mood Morning = Make(0xFFB27A, 3.6f, 0xA4A8D0, .80f, 0x94808A, .50f, 0x4A6CB4, .85f, 0xE0AFA4, .72f, 0xFFB070,
                              1.0f, 10, 330, .92f, 45, .30f, .85f, .5f);
constexpr Mood Day = Make(0xFFE6C0, 2.95f, 0xA4BCF0, 1.12f, 0xC8AC90, .74f, 0x1F6FD2, 1.0f, 0xBCDCF2, 1.0f, 0xFFE0B0,
                          .35f, 45, 560, .82f, 70, 0, .72f, .25f);
constexpr Mood Evening = Make(0xFF9848, 4.6f, 0x9C92C8, .80f, 0x9A6458, .50f, 0x3A4C94, .80f, 0xD88478, .62f, 0xFF9838,
                              1.3f, 25, 420, .90f, 45, .55f, .85f, .35f);
constexpr Mood Dusk = Make(0xFF7A50, 1.2f, 0x7078B8, .58f, 0x5A4A68, .34f, 0x1E2C6C, .85f, 0x9A6088, .62f, 0xE06040,
                           .45f, 20, 400, .90f, 50, .90f, .98f, .7f);
// Hours must ascend. The last row is the first one 24 hours later, 4.8 + 24 = 28.8, and has the
// same look, so nothing jumps when a new cycle begins.
constexpr Row Rows[] = {{4.8f, Night},    {6.6f, Morning}, {8.8f, Day},    {15.6f, Day},
                        {17.3f, Evening}, {18.5f, Dusk},   {19.8f, Night}, {28.8f, Night}};

// The divisor for NoonFog in Now: as long as both are equal, the ratios are 1 and each hour keeps
// the fog of its row.
constexpr Fog NoonsOwn{Day.Horizon, Day.FogStart, Day.FogEnd};

float Mix(float a, float b, float t) { return a + (b - a) * t; }
Color Mix(const Color& a, const Color& b, float t) {
    return {Mix(a.R, b.R, t), Mix(a.G, b.G, t), Mix(a.B, b.B, t), Mix(a.A, b.A, t)};
}

struct Settings {
    float Hour = 12;
    bool FogOn = true;
    std::optional<Fog> OwnFog;
    Fog NoonFog = NoonsOwn;
    std::optional<Color> OwnAmbient;
    float Wetness = 0;
} s_settings;

const ResetHook s_reset{[] { s_settings = {}; }};

}  // namespace

Mood Mood::At(float hour) {
    // Wraps hours from -48 on, so -1 becomes 23. Hours before the first row move to the end of the
    // table: 3 becomes 27, between 19.8 and 28.8.
    hour = std::fmod(hour + 48, 24.0f);
    if (hour < Rows[0].Hour) hour += 24;
    std::size_t at = 0;
    while (at + 2 < std::size(Rows) && Rows[at + 1].Hour <= hour) ++at;
    const Mood &a = Rows[at].Look, &b = Rows[at + 1].Look;
    // At 7.7, between the rows of 6.6 and 8.8, this is 1.1 / 2.2 = 0.5, so the sun's strength is
    // 3.275, halfway from 3.6 to 2.95.
    float t = (hour - Rows[at].Hour) / (Rows[at + 1].Hour - Rows[at].Hour);
    Mood mood;
    // A new field of Mood needs an entry in one of these two lists, or it keeps its default at
    // every hour. SunDirection is missing on purpose, as it is calculated below.
    for (auto part : {&Mood::Sun, &Mood::Sky, &Mood::Ground, &Mood::Zenith, &Mood::Horizon, &Mood::Shine}) {
        mood.*part = Mix(a.*part, b.*part, t);
    }
    for (auto part : {&Mood::SunStrength, &Mood::SkyStrength, &Mood::GroundStrength, &Mood::ZenithStrength,
                      &Mood::HorizonStrength, &Mood::ShineStrength, &Mood::FogStart, &Mood::FogEnd, &Mood::FogMost,
                      &Mood::FogHeight, &Mood::Lamps, &Mood::Exposure, &Mood::Wet}) {
        mood.*part = Mix(a.*part, b.*part, t);
    }

    // The sun rises and sets along the main avenue (z), and is 55 degrees high at noon. It fades out before the moon
    // takes over.
    constexpr float Rise = 5.4f, Set = 19.2f, High = 55, Moon = 48;
    // Takes back the 24 hours added for the search in the table, since Rise and Set are hours of
    // the day.
    hour = std::fmod(hour, 24.0f);
    if (hour > Rise && hour < Set) {
        // The way runs from 0 to Pi, so up is 0 at both ends and reaches 1 halfway, at 12.3.
        const float way = (hour - Rise) / (Set - Rise) * Pi, up = std::sin(way);
        const float height = up * up * High / DegreesPerRadian;  // stays low for long: the best light of the day
        const float side =
            up * up * up * up * 0.66f;  // not along the avenue by day, so houses have a lit and a shaded side
        mood.SunDirection = glm::normalize(
            Vector3{side * std::cos(height), std::sin(height) + 0.01f, -std::cos(way) * std::cos(height)});
        // Half an hour of fading at either end: at 5.65 the factor is 0.25 / 0.5 = 0.5. It is 0 at
        // Rise and Set, as is the moon's, which hides the jump between their directions.
        mood.SunStrength *= std::clamp(std::min(hour - Rise, Set - hour) / 0.5f, 0.0f, 1.0f);
    } else {
        mood.SunDirection = {0.45f * std::cos(Moon / DegreesPerRadian), std::sin(Moon / DegreesPerRadian),
                             -0.89f * std::cos(Moon / DegreesPerRadian)};
        // Hours since the sun has set, or until it rises after midnight.
        float away = hour >= Set ? hour - Set : Rise - hour;
        mood.SunStrength = Night.SunStrength * std::clamp(away / 0.5f, 0.0f, 1.0f);
        mood.Sun = Night.Sun;
    }
    return mood;
}

float Environment::Hour() { return s_settings.Hour; }
void Environment::SetHour(float hour) { s_settings.Hour = std::fmod(hour + 24, 24.0f); }

Mood Environment::Now() {
    Mood mood = Mood::At(s_settings.Hour);
    const float clouds = Overcast();
    // Read before the clouds raise Lamps below. By day it is 0, and full clouds take 42% of the
    // light from sky and ground; at night it is 1, and they take nothing.
    const float night = mood.Lamps;
    mood.SunStrength *= 1 - 0.9f * clouds;
    mood.Zenith = Mix(mood.Zenith, mood.Horizon, clouds * 0.8f);
    // Thick clouds make it dark, so lights stand out: street lamps, shops, the lighthouse.
    // At night they take none away, as they reflect the city: otherwise people nearby could not be seen.
    const float dark = 0.42f * (1 - night) * clouds;
    mood.SkyStrength *= 1 - dark;
    mood.GroundStrength *= 1 - dark;
    mood.HorizonStrength *= 1 - 0.38f * clouds;
    mood.ZenithStrength *= 1 - 0.55f * clouds;
    // The larger value wins, so full clouds light the lamps to 0.8 by day but never dim them at
    // night.
    mood.Lamps = std::max(mood.Lamps, 0.8f * clouds);
    mood.Wet = std::max({mood.Wet, clouds, s_settings.Wetness});
    // Added after the clouds' dimming, so a flash has its full strength under a thick cover.
    if (const float flash = CloudRenderer::Lightning(); flash > 0) {
        mood.SkyStrength += 1.1f * flash;
        mood.HorizonStrength += 0.8f * flash;
        mood.ZenithStrength += 0.8f * flash;
    }
    // Replaces the hour's sun after the clouds were applied, so they don't weaken this light. Its
    // direction is reversed, as a light shines along Forward while SunDirection points towards the
    // source.
    if (const Light* sun = Light::Sun()) {
        mood.SunDirection = -sun->GetTransform().Forward();
        mood.Sun = sun->Tone;
        mood.SunStrength = sun->Intensity;
    }
    const Color tint = SkyRenderer::Tint();
    mood.Zenith = {mood.Zenith.R * tint.R, mood.Zenith.G * tint.G, mood.Zenith.B * tint.B, 1};
    // Replaces the sky's light including the effects of hour, clouds and lightning; the ground's
    // light keeps them.
    if (s_settings.OwnAmbient) {
        mood.Sky = *s_settings.OwnAmbient;
        mood.SkyStrength = 1;
    }
    // Scales the hour's fog by the game's change at noon: a Start of 90 instead of 45 doubles it,
    // so the evening's 25 becomes 50.
    const Fog& noon = s_settings.NoonFog;
    mood.Horizon = {mood.Horizon.R * noon.Tone.R / NoonsOwn.Tone.R, mood.Horizon.G * noon.Tone.G / NoonsOwn.Tone.G,
                    mood.Horizon.B * noon.Tone.B / NoonsOwn.Tone.B, 1};
    mood.FogStart *= noon.Start / NoonsOwn.Start;
    mood.FogEnd *= noon.End / NoonsOwn.End;
    if (!s_settings.FogOn) {
        mood.FogMost = 0;
    } else if (s_settings.OwnFog) {
        // Own fog replaces the scaled values. A strength of 1 keeps the clouds from darkening its
        // colour, which the horizon shares.
        mood.Horizon = s_settings.OwnFog->Tone;
        mood.HorizonStrength = 1;
        mood.FogStart = s_settings.OwnFog->Start;
        mood.FogEnd = s_settings.OwnFog->End;
    }
    return mood;
}

bool Environment::IsFogOn() { return s_settings.FogOn; }
void Environment::SetFogOn(bool on) { s_settings.FogOn = on; }
void Environment::SetFog(std::optional<Fog> fog) { s_settings.OwnFog = fog; }
std::optional<Fog> Environment::OwnFog() { return s_settings.OwnFog; }
// Answers even while the fog is switched off. Without an own fog it needs all of Now, because
// clouds don't touch the distances but NoonFog does.
Fog Environment::GetFog() {
    if (s_settings.OwnFog) return *s_settings.OwnFog;
    const Mood mood = Now();
    return {mood.Horizon, mood.FogStart, mood.FogEnd};
}
Fog Environment::NoonFog() { return s_settings.NoonFog; }
void Environment::SetNoonFog(Fog fog) { s_settings.NoonFog = fog; }
float Environment::Overcast() { return CloudRenderer::Cover(); }
float Environment::Wetness() { return s_settings.Wetness; }
void Environment::SetWetness(float amount) { s_settings.Wetness = std::clamp(amount, 0.0f, 1.0f); }
float Environment::Wind() { return 0.05f + 0.4f * Overcast(); }
// Without an own colour this is the hour's plain sky colour, not multiplied by its strength.
Color Environment::Ambient() { return s_settings.OwnAmbient ? *s_settings.OwnAmbient : Mood::At(s_settings.Hour).Sky; }
void Environment::SetAmbient(std::optional<Color> color) { s_settings.OwnAmbient = color; }

}  // namespace engine
