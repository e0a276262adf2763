// Weather, the city's background noise, and things in the street.
#include "tools/sounds/Recipe.h"

namespace sounds {
namespace {

/// Slow ups and downs that return to their start: 0..1.
float Gust(float way, float seed) {
    float sum = 0;
    // Each wave fits a whole number of times into one round of way, which is why the end meets the
    // start. Seed shifts the waves against each other.
    for (int wave = 1; wave <= 5; ++wave) {
        auto n = static_cast<float>(wave);
        sum += Sine(n * way + seed * n * n * 0.37f) / (0.6f + 0.4f * n);
    }
    // The five waves could add up to about 3.1, which would leave 0..1 without the clamp.
    return std::clamp(0.5f + 0.28f * sum, 0.0f, 1.0f);
}

Samples Wind(Noise& noise, float seconds, float pitch, float whistle) {
    Samples hiss = Render(seconds, [&](float) { return noise(); });
    Filter low, body, tone;
    return RenderLoop(seconds, [&](std::size_t i) {
        // Two gusts with different seeds, so the whistle swells at other times than the body of
        // the wind.
        float way = static_cast<float>(i) / static_cast<float>(hiss.size()), gust = Gust(way, 0.3f),
              other = Gust(way, 0.8f);
        // The whistle grows with the square of its gust: at half strength only a quarter of it is
        // heard.
        return low.LowOf(hiss[i], pitch * 0.5f) * (0.5f + gust) * 1.2f +
               body.BandOf(hiss[i], pitch * (0.7f + gust), 0.9f) * (0.15f + gust * gust) +
               tone.BandOf(hiss[i], pitch * 2.1f * (0.8f + 0.5f * other), 14) * other * other * whistle;
    });
}

// Distant streets: a deep hum, and now and then a passing car or a horn between the houses.
std::array<Samples, 2> City(Noise& noise) {
    constexpr float Seconds = 18;
    std::array<Samples, 2> both;
    struct Pass {
        float At, Length, Pitch, Side;
    };
    std::vector<Pass> passes;
    // One car in each slot of two seconds, so they are spread over the loop but not evenly: car 3
    // comes between 6.2 and 7.8 s.
    for (int i = 0; i < 9; ++i) {
        passes.push_back({(static_cast<float>(i) + noise.Between(0.1f, 0.9f)) * 2, noise.Between(2.5f, 5),
                          noise.Between(320, 620), noise()});
    }
    struct Call {
        float At, Pitch, Length, Side;
    };
    // These must end before the 18 s are over, as they do not wrap round like the cars. They must
    // not overlap either, since they share two saws.
    constexpr std::array<Call, 4> Calls{
        {{3.1f, 415, 0.25f, -0.7f}, {3.45f, 415, 0.4f, -0.7f}, {10.2f, 370, 0.6f, 0.5f}, {14.6f, 440, 0.2f, 0.1f}}};
    // Both sides share the cars and horns, but each draws its own hiss, so the hum sounds wide
    // while a car keeps its place.
    for (std::size_t side = 0; side < 2; ++side) {
        Samples hiss = Render(Seconds, [&](float) { return noise(); });
        Filter hum, deep, air, far;
        // Cars can overlap, and a filter remembers its past, so each car has its own.
        std::vector<Filter> tyres(passes.size());
        Saw horn, horn2(0.4f);
        Room street(2.2f, 0.5f, 0.6f);
        both[side] = RenderLoop(Seconds, [&](std::size_t i) {
            float t = static_cast<float>(i) / Rate, way = t / Seconds;
            float sum = hum.LowOf(hiss[i], 130, 0.8f) * (1.6f + 0.6f * Gust(way, 0.2f)) +
                        deep.BandOf(hiss[i], 75, 2) * 0.8f + air.BandOf(hiss[i], 900, 0.4f) * 0.05f;
            for (std::size_t p = 0; p < passes.size(); ++p) {
                // Wraps round the loop: a car that comes at 17 s and takes 4 s is halfway past at
                // t = 1, as (1 - 17 + 18) / 4 = 0.5.
                float since = std::fmod(t - passes[p].At + Seconds, Seconds) / passes[p].Length;
                if (since >= 1) continue;
                // The car is silent at both ends of its pass, so skipping it outside makes no
                // click. Its place moves from Side to the opposite side.
                float near = std::sin(Pi * since), place = passes[p].Side * (1 - 2 * since);
                // A place of -1 gives the left side 1 and the right side 0.
                float share = 0.5f + 0.5f * (side == 0 ? -place : place);
                sum += tyres[p].BandOf(hiss[i], passes[p].Pitch * (1.1f - 0.2f * since), 0.8f) * near * near * share *
                       0.35f;
            }
            float call = 0;
            for (const Call& one : Calls) {
                float since = t - one.At;
                if (since < 0 || since > one.Length) continue;
                float share = 0.5f + 0.5f * (side == 0 ? -one.Side : one.Side);
                call += (horn(one.Pitch) + horn2(one.Pitch * 1.25f)) * share * Rise(since, 0.03f) *
                        Rise(one.Length - since, 0.05f);
            }
            // The room runs on when no horn sounds, so that the echoes can fade. Its state carries
            // over into the second pass too.
            return sum + street(far.LowOf(call, 700)).Left * 0.035f;
        });
    }
    return both;
}

Samples Rain(Noise& noise) {
    constexpr float Seconds = 6;
    Samples hiss = Render(Seconds, [&](float) { return noise(); });
    // About 0.075 % of the samples become a drop, some 33 a second, each a single spike that makes
    // the filters ring. The second draw sets its strength and sign.
    Samples drops = Render(Seconds, [&](float) { return noise() > 0.9985f ? noise() : 0; });
    Filter fine, soft, drop, deep;
    return RenderLoop(Seconds, [&](std::size_t i) {
        // Reading the drops in steps of three gives the deep ones other times than the high ones.
        // The index is back at 0 when the loop ends.
        return fine.HighOf(hiss[i], 3800) * 0.16f + soft.BandOf(hiss[i], 1300, 0.4f) * 0.22f +
               drop.BandOf(drops[i], 2600, 3) * 2.4f + deep.BandOf(drops[(i * 3) % drops.size()], 900, 4) * 2;
    });
}

Samples Thunder(Noise& noise) {
    Filter crack, roll, deep;
    float second = noise.Between(0.3f, 0.7f), third = noise.Between(1, 1.6f), wander = 0;
    return Render(4.5f, [&](float t) {
        // A slow average of noise around 0; it stays tiny, so the tail multiplies it by 25 to
        // swell noticeably.
        wander += (noise() - wander) * 0.0006f;
        // Three strokes, each later one rising more slowly and fading for longer.
        float strokes = Decay(t, 0.1f) * 1.2f + Decay(t - second, 0.2f) * Rise(t - second, 0.03f) +
                        0.8f * Decay(t - third, 0.35f) * Rise(t - third, 0.1f);
        float tail = Rise(t, 0.15f) * Decay(t, 0.8f) * (1 + wander * 25);
        return Push(crack.LowOf(noise(), 500 + 4500 * Decay(t, 0.06f)) * strokes * 1.8f +
                    roll.LowOf(noise(), 130) * (strokes + tail) * 3 + deep.LowOf(noise(), 55) * tail * 4);
    });
}

Samples Fire(Noise& noise) {
    constexpr float Seconds = 5;
    Samples hiss = Render(Seconds, [&](float) { return noise(); });
    // About ten cracks a second, up to six times as strong as the hiss because a single spike
    // carries little sound.
    Samples cracks = Render(Seconds, [&](float) { return noise() > 0.99955f ? noise() * 6 : 0; });
    Filter roar, flame, crack;
    return RenderLoop(Seconds, [&](std::size_t i) {
        // The factor must be whole: three rounds of the gust fit the loop, but 2.5 would leave a
        // jump.
        float flicker = Gust(static_cast<float>(i) / static_cast<float>(hiss.size()) * 3, 0.6f);
        return roar.LowOf(hiss[i], 190) * (0.8f + flicker) * 1.2f + flame.BandOf(hiss[i], 620, 0.5f) * flicker * 0.25f +
               crack.BandOf(cracks[i], 2900, 1.4f) * 1.3f;
    });
}

Samples Fountain(Noise& noise) {
    constexpr float Seconds = 4;
    Samples hiss = Render(Seconds, [&](float) { return noise(); });
    Filter spray, splash, gurgle, wander;
    return RenderLoop(Seconds, [&](std::size_t i) {
        // Steps of seven give the drift its own course through the noise, and it still ends where
        // it began.
        float drift = wander.LowOf(hiss[(i * 7) % hiss.size()], 9) * 12;
        return spray.HighOf(hiss[i], 2400) * 0.22f + splash.BandOf(hiss[i], 1500 + 300 * drift, 0.7f) * 0.4f +
               gurgle.BandOf(hiss[i], 480 + 140 * drift, 5) * 0.5f;
    });
}

/// A person falling into the water: a slap, spray and bubbles.
Samples Plunge(Noise& noise) {
    Filter slap, spray, drops, bubbles;
    return Render(1.3f, [&](float t) {
        // Drawn once per sample and shared by the four filters. Their rises of 0 to 0.2 s make
        // slap, spray, drops and bubbles peak one after another.
        const float hiss = noise();
        return Push(slap.LowOf(hiss, 260) * Decay(t, 0.06f) * 5 +
                    spray.BandOf(hiss, 1900 - 800 * t, 0.6f) * Rise(t, 0.03f) * Decay(t, 0.22f) * 1.5f +
                    drops.HighOf(hiss, 3200) * Rise(t, 0.12f) * Decay(t, 0.3f) * 0.2f +
                    bubbles.BandOf(hiss, 480 + 160 * Sine(9 * t), 6) * Rise(t, 0.2f) * Decay(t, 0.4f) * 1.1f);
    });
}

// Four calls, the third one long and high.
Samples Rooster(Noise& noise, float tune) {
    struct Call {
        float At, Length, From, Top, To;
    };
    constexpr std::array<Call, 4> Calls{{{0, 0.13f, 420, 640, 600},
                                         {0.17f, 0.11f, 560, 700, 640},
                                         {0.31f, 0.2f, 620, 860, 800},
                                         {0.53f, 0.75f, 800, 900, 470}}};
    Samples all;
    for (const Call& call : Calls) {
        // New for each call, so every call starts from silence.
        Saw throat;
        Filter beak, beak2, chest;
        Mix(all,
            Render(call.Length,
                   [&](float t) {
                       float way = t / call.Length;
                       // Rises straight to Top in the first quarter, then bends towards To, slowly
                       // at first. Both branches give Top at 0.25, so the pitch does not jump. In
                       // the last call, 0.625 of the way gives 900 - 430 * 0.25 = 792.5 Hz.
                       float pitch = way < 0.25f
                                         ? call.From + (call.Top - call.From) * way * 4
                                         : call.Top + (call.To - call.Top) * std::pow((way - 0.25f) / 0.75f, 2.0f);
                       float source = throat(pitch * tune * (1 + 0.012f * Sine(27 * t))) * (1 + 0.35f * noise());
                       float voice = beak.BandOf(source, 1350, 3) + beak2.BandOf(source, 2700, 4) * 0.8f +
                                     chest.BandOf(source, 760, 2) * 0.4f;
                       // way stays below 1, so the power never gets a negative base, and the call
                       // ends close to silence.
                       return Push(voice * 2) * Rise(t, 0.02f) * std::pow(1 - way, 0.4f);
                   }),
            call.At);
    }
    return all;
}

/// One syllable: "bok" if short, a squawk if long and high.
Samples Cluck(Noise& noise, float length, float pitch) {
    Saw throat;
    Filter beak, beak2;
    return Render(length, [&](float t) {
        const float way = t / length;
        // The root puts the peak at a quarter of the length, where the pitch is 1.45 times as
        // high: 464 Hz rises to 673 and falls back.
        const float now = pitch * (1 + 0.45f * std::sin(3.1416f * std::sqrt(way))) * (1 + 0.03f * Sine(38 * t));
        const float source = throat(now) * (1 + 0.6f * noise());
        return Push((beak.BandOf(source, 1250, 3) + beak2.BandOf(source, 2900, 3)) * 2.2f) * Rise(t, 0.008f) *
               std::pow(1 - way, 0.6f);
    });
}

}  // namespace

std::vector<Sound> MakeWorld() {
    std::vector<Sound> all;
    // Shared by all recipes here, so their order decides how each sounds.
    Noise noise(4000);
    auto add = [&](const char* folder, std::string name, Samples samples, float loudness, bool loops) {
        all.push_back({folder, std::move(name), std::move(samples), {}, loops, loudness});
    };
    add("air", "WindLoop", Wind(noise, 7.5f, 380, 0.5f), -25, true);
    add("storms", "StormLoop", Wind(noise, 7, 240, 1.6f), -13, true);
    add("air", "RainLoop", Rain(noise), -25, true);
    auto [left, right] = City(noise);
    // Bypasses add, which takes one side only.
    all.push_back({"air", "CityLoop", std::move(left), std::move(right), true, -25});
    for (int i = 1; i <= 2; ++i) add("thunder", "Thunder" + std::to_string(i), Thunder(noise), -14, false);
    add("things", "FireLoop", Fire(noise), -23, true);
    add("things", "FountainLoop", Fountain(noise), -23, true);
    add("animals", "RoosterCrows1", Rooster(noise, 1), -18, false);
    add("animals", "RoosterCrows2", Rooster(noise, 0.92f), -18, false);
    for (int i = 1; i <= 3; ++i) {
        // 1.08, 1.16 and 1.24, so the clucks start near 464, 499 and 533 Hz.
        const float tune = 1 + 0.08f * static_cast<float>(i);
        add("animals", "RoosterClucks" + std::to_string(i), Cluck(noise, 0.13f, 430 * tune), -18, false);
        add("animals", "RoosterSquawks" + std::to_string(i), Cluck(noise, 0.42f, 640 * tune), -18, false);
    }
    for (int i = 1; i <= 2; ++i) add("water", "Splash" + std::to_string(i), Plunge(noise), -18, false);
    return all;
}

}  // namespace sounds
