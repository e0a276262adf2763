/*
 * Builds the vehicle sounds from noise, sawtooth waves and sines, shaped by filters and fading
 * curves. Each recipe returns finished samples, and MakeVehicles calls them in turn and stores the
 * results with folder, name, loudness and loop flag. Loops draw their noise into an array first
 * and then go through RenderLoop, so both passes read the same values; sounds that play once draw
 * noise as they go. One generator is handed through the recipes, so the order of the calls decides
 * what each sounds like.
 */
#include "tools/sounds/Recipe.h"

namespace sounds {
namespace {

struct Motor {
    float Firings;  // per second
    float Pipe;     // Hz, the exhaust's tone
    float Rough;    // how much cylinders differ
    float Metal;    // how loud the engine itself is
};

// One burst of hot gas for each firing, through the exhaust. Two seconds contain a whole number of four-stroke cycles.
Samples Engine(Noise& noise, const Motor& motor) {
    constexpr float Seconds = 2;
    // Rounds to whole groups of four, so the pattern of the cylinders also fits across the loop
    // point: 61 per second would be 30.5 groups, rounded to 31, which makes 124 firings. Firings
    // must be at least 1, or the count becomes 0 and is divided by below.
    int firings = static_cast<int>(std::lround(motor.Firings * Seconds / 4)) * 4;
    std::vector<float> strength;
    for (int i = 0; i < firings; ++i) {
        constexpr std::array<float, 4> Cylinders{1, 0.82f, 0.93f, 0.76f};
        // Rough scales how far each cylinder is from 1; at 0.5 the table applies as it stands. At
        // 0.6 the second cylinder gets 1 - 0.18 * 1.2 = 0.784, and chance adds up to 6 % either
        // way.
        strength.push_back((1 + (Cylinders[static_cast<std::size_t>(i % 4)] - 1) * motor.Rough * 2) *
                           (1 + noise() * 0.1f * motor.Rough));
    }
    Samples hiss = Render(Seconds, [&](float) { return noise(); });
    Filter gas, pipe, pipe2, belly, metal;
    return RenderLoop(Seconds, [&](std::size_t i) {
        // Counts in firings: the whole part picks the strength, the rest becomes seconds since
        // that firing. With 120 firings, sample 1103 gives 1.5007, so it is firing 1, 0.0083 s
        // after its start.
        float turn = static_cast<float>(i) / static_cast<float>(CountOf(Seconds)) * static_cast<float>(firings);
        auto which = static_cast<std::size_t>(turn);
        float since = (turn - static_cast<float>(which)) * Seconds / static_cast<float>(firings);
        float blow = Decay(since, 0.0032f) * strength[which % strength.size()];
        // The bursts push one way only. Taking off 0.25 brings the average nearer to zero, which
        // matters because the low filter lets a constant offset through.
        float source = blow * (1.1f + gas.LowOf(hiss[i], 1100) * 0.9f) - 0.25f;
        float tone = belly.LowOf(source, motor.Pipe * 0.8f, 1.1f) * 1.6f + pipe.BandOf(source, motor.Pipe, 2.5f) +
                     pipe2.BandOf(source, motor.Pipe * 2.3f, 3) * 0.55f;
        // The 0.25 keeps the metal audible between the bursts.
        float rattle = metal.BandOf(hiss[i], 2700, 1.2f) * (0.25f + blow) * motor.Metal;
        return Push(1.5f * tone) + rattle * 0.16f;
    });
}

Samples Helicopter(Noise& noise) {
    constexpr float Seconds = 2;
    constexpr int Blades = 22;
    Samples hiss = Render(Seconds, [&](float) { return noise(); });
    Filter slap, wash, whine;
    return RenderLoop(Seconds, [&](std::size_t i) {
        // 22 blades in 2 s are 11 per second, so the fraction of a turn divided by 11 is the time
        // since the last blade. At t = 0.1 the turn is 1.1 and since is 0.0091 s.
        float t = static_cast<float>(i) / Rate, turn = t / Seconds * Blades, since = (turn - std::floor(turn)) / 11;
        float blade = Decay(since, 0.014f) * Rise(since, 0.004f);
        float thump = slap.LowOf(hiss[i], 420) * blade * 3 + Sine(62 * since) * Decay(since, 0.02f) * 1.2f;
        // Both tones make whole numbers of waves in the 2 s, 1880 and 2820, so they join at the
        // loop point. Another pitch or length must keep that.
        float turbine = Sine(940 * t) * 0.05f + Sine(1410 * t) * 0.03f + whine.BandOf(hiss[i], 1900, 3) * 0.1f;
        return Push(thump + wash.BandOf(hiss[i], 700, 0.5f) * (0.12f + 0.3f * blade) + turbine);
    });
}

// The phase returns to its start, so the loop has no jump.
Samples Siren(float seconds, float low, float high) {
    // Glides from low to high and back in equal musical steps: a quarter of the way through, 560
    // and 1420 give about 892 Hz, their geometric mean.
    auto pitchAt = [&](float t) { return low * std::pow(high / low, 0.5f - 0.5f * std::cos(2 * Pi * (t / seconds))); };
    // Adds up the waves of the whole loop, then scales the pitch slightly so that their number is
    // whole. The sum is a double because it takes in over 185,000 tiny steps.
    double turns = 0;
    std::size_t count = CountOf(seconds);
    for (std::size_t i = 0; i < count; ++i) turns += pitchAt(static_cast<float>(i) / Rate) / Rate;
    auto tune = static_cast<float>(std::round(turns) / turns);
    // Half a wave apart, so subtracting one from the other in full would give a square wave. With
    // 0.7 the result lies between a square and a sawtooth.
    Saw horn, beside(0.5f);
    Filter cone, box;
    return RenderLoop(seconds, [&](std::size_t i) {
        float pitch = pitchAt(static_cast<float>(i) / Rate) * tune;
        float source = horn(pitch) - 0.7f * beside(pitch);
        return Push(cone.BandOf(source, 1500, 0.9f) * 1.8f + box.BandOf(source, 2900, 1.5f) * 0.5f);
    });
}

Samples Horn(float first, float second, float seconds) {
    // Different starting phases keep the three waves from jumping together at the start.
    Saw a, b(0.3f), c(0.6f);
    Filter bell;
    return Render(seconds, [&](float t) {
        // Fades in over 18 ms and out over the last 50 ms, so neither end clicks.
        float loud = Rise(t, 0.018f) * std::min(1.0f, (seconds - t) / 0.05f);
        // The third wave is 0.3 % above the first; at 415 Hz they beat about 1.2 times a second.
        float source = a(first) + b(second) + 0.4f * c(first * 1.003f);
        return Push(bell.BandOf(source, 1150, 0.55f) * 1.5f + source * 0.15f) * loud;
    });
}

Samples Skid(Noise& noise) {
    constexpr float Seconds = 1.6f;
    Samples hiss = Render(Seconds, [&](float) { return noise(); });
    Filter squeal, squeal2, rubber, wander;
    return RenderLoop(Seconds, [&](std::size_t i) {
        // Noise below 14 Hz is very weak, hence the factor 9. Both squeals follow the same drift
        // and so bend together.
        float drift = wander.LowOf(hiss[i], 14) * 9;
        return Push(squeal.BandOf(hiss[i], 980 + 160 * drift, 16) * 2.6f +
                    squeal2.BandOf(hiss[i], 1490 + 230 * drift, 18) * 1.6f + rubber.BandOf(hiss[i], 620, 0.6f) * 0.4f);
    });
}

// A low rumble, with the roughness of the road.
Samples Rolling(Noise& noise) {
    constexpr float Seconds = 2;
    Samples hiss = Render(Seconds, [&](float) { return noise(); });
    Filter belly, grain, air;
    return RenderLoop(Seconds, [&](std::size_t i) {
        // Not passed through Push, so nothing here holds the sum within -1..1.
        return belly.LowOf(hiss[i], 190, 0.9f) * 2.2f + grain.BandOf(hiss[i], 520, 0.8f) * 0.5f +
               air.BandOf(hiss[i], 2300, 0.5f) * 0.08f;
    });
}

// Sheet metal along a wall: it sticks and slips, and sings a little.
Samples Scraping(Noise& noise) {
    constexpr float Seconds = 1.6f;
    Samples hiss = Render(Seconds, [&](float) { return noise(); });
    Filter stick, rasp, sheet, sheet2;
    return RenderLoop(Seconds, [&](std::size_t i) {
        // Never falls below 0.35, so the scraping does not stop. It multiplies inside Push, which
        // makes a strong grip harsher as well as louder.
        const float grip = 0.35f + std::abs(stick.LowOf(hiss[i], 38)) * 9;
        return Push((rasp.BandOf(hiss[i], 1250, 0.7f) * 1.2f + sheet.BandOf(hiss[i], 2140, 14) * 1.1f +
                     sheet2.BandOf(hiss[i], 3370, 18) * 0.8f) *
                    grip);
    });
}

// The starter turns the engine over, which slows it down at each stroke; then it catches.
Samples Starter(Noise& noise) {
    constexpr float Cranking = 0.42f;
    Saw gears;
    Filter whine, belly, gas;
    return Render(0.95f, [&](float t) {
        // Pitch swings between 164 and 216 Hz, 11 times a second, and the loudness of the whine
        // swings with it.
        const float stroke = Sine(11 * t), pitch = 190 + 26 * stroke;
        // Full from 0.02 s to 0.42 s, then down to nothing at 0.48 s.
        const float crank = Rise(t, 0.02f) * (1 - Rise(t - Cranking, 0.06f));
        const float caught = Rise(t - Cranking, 0.05f) * Decay(t - Cranking - 0.1f, 0.16f);
        const float firing = Decay(std::fmod(t, 1 / 46.0f), 0.005f);
        return Push(whine.BandOf(gears(pitch), 900, 0.7f) * crank * (0.8f + 0.3f * stroke) * 1.4f +
                    belly.LowOf(noise(), 240) * crank * 0.8f +
                    gas.LowOf(firing * (1 + noise() * 0.6f), 420, 1.2f) * caught * 2.6f);
    });
}

// The last strokes come slower and slower, and the car shakes itself.
Samples Stopping(Noise& noise) {
    float turn = 0;
    Filter gas, belly;
    return Render(0.6f, [&](float t) {
        const float rate = 42 * std::max(1 - t / 0.42f, 0.0f);  // firings per second
        // The rate changes all the time, so the firings have to be added up sample by sample; time
        // multiplied by rate would give wrong positions.
        turn += rate / Rate;
        // The rate reaches 0 at 0.42 s; the lower limit of 8 avoids dividing by it.
        const float since = (turn - std::floor(turn)) / std::max(rate, 8.0f);
        const float running = 1 - Rise(t - 0.38f, 0.06f);
        return Push(gas.LowOf(Decay(since, 0.006f) * (1 + noise() * 0.5f), 360, 1.2f) * running * 2.4f +
                    belly.LowOf(noise(), 150, 1.1f) * Rise(t - 0.36f, 0.02f) * Decay(t - 0.38f, 0.05f) * 3);
    });
}

Samples Knock(Noise& noise, float pitch) {
    Filter rubber;
    return Render(0.22f, [&](float t) {
        // The tone halves every 26 ms, so at 0.22 s only about 0.3 % is left to be cut off.
        return Push((Sine(pitch * t) * Decay(t, 0.026f) + rubber.LowOf(noise(), 420) * Decay(t, 0.012f) * 1.8f) * 1.5f);
    });
}

Samples Backfire(Noise& noise) {
    Filter pipe, air;
    return Render(0.3f, [&](float t) {
        // A second, weaker bang after 55 ms. Decay is 0 before its start, so the two can simply be
        // added.
        const float blow = Decay(t, 0.012f) + 0.6f * Decay(t - 0.055f, 0.01f);
        return Push((pipe.LowOf(noise(), 700, 1.6f) * 3 + air.BandOf(noise(), 2600, 0.6f) * 0.6f) * blow * 1.6f);
    });
}

Samples Turbo(Noise& noise) {
    constexpr float Seconds = 2;
    Samples hiss = Render(Seconds, [&](float) { return noise(); });
    Filter air;
    return RenderLoop(Seconds, [&](std::size_t i) {
        const float t = static_cast<float>(i) / Rate;
        // 2350 Hz and its octave make whole numbers of waves in 2 s, so the whistle needs no
        // correction to loop.
        return Sine(2350 * t) * 0.3f + Sine(4700 * t) * 0.08f + air.BandOf(hiss[i], 3100, 2) * 0.5f;
    });
}
Samples BlowOff(Noise& noise) {
    Filter air;
    return Render(0.45f, [&](float t) {
        // The band slides down from 5100 Hz towards 1500; after 0.09 s it is at 3300.
        return air.BandOf(noise(), 1500 + 3600 * Decay(t, 0.09f), 1.1f) * Rise(t, 0.008f) * Decay(t, 0.085f) * 2;
    });
}
Samples Boost(Noise& noise) {
    constexpr float Seconds = 1.5f;
    Samples hiss = Render(Seconds, [&](float) { return noise(); });
    Filter roar, jet;
    return RenderLoop(Seconds, [&](std::size_t i) {
        return Push(roar.LowOf(hiss[i], 520, 1.1f) * 2.6f + jet.BandOf(hiss[i], 1800, 0.8f) * 0.9f);
    });
}

Samples Crash(Noise& noise) {
    Filter crunch, fold;
    float phase = 0;
    Samples all = Render(0.9f, [&](float t) {
        // Counts waves, because the pitch falls from 128 to 48 Hz and the wave must not jump on
        // the way.
        phase += (48 + 80 * Decay(t, 0.02f)) / Rate;
        float bend = Decay(t, 0.05f) + 0.7f * Decay(t - 0.07f, 0.04f) + 0.4f * Decay(t - 0.17f, 0.06f);
        return Push(1.5f *
                    (Sine(phase) * Decay(t, 0.06f) + crunch.LowOf(noise(), 900 + 3000 * Decay(t, 0.03f)) * bend * 2 +
                     fold.BandOf(noise(), 1700, 1) * bend * 0.8f));
    });
    for (int i = 0; i < 16; ++i) {  // sheets of metal
        // The random exponent spreads the sheets evenly over octaves, from 180 to about 3300 Hz; a
        // plain random pitch would favour the high ones.
        float pitch = 180 * std::pow(2.0f, noise.Between(0, 4.2f)), at = noise.Between(0, 0.2f);
        std::vector<Mode> sheet{
            {pitch, noise.Between(0.03f, 0.12f), 1}, {pitch * 1.34f, 0.05f, 0.6f}, {pitch * 2.1f, 0.03f, 0.4f}};
        // Starts by 0.2 s and lasts 0.5 s, so it ends within the 0.9 s and does not lengthen the
        // crash.
        Mix(all, Render(0.5f, [&](float t) { return Ring(t, sheet); }), at, noise.Between(0.04f, 0.13f));
    }
    return all;
}

Samples Door(Noise& noise, bool opens) {
    Samples all;
    Filter thud, latch;
    auto shut = Render(0.3f, [&](float t) {
        return Push((Sine(72 * t) * Decay(t, 0.03f) + thud.LowOf(noise(), 380) * Decay(t, 0.025f) * 2.5f) * 1.4f);
    });
    // Rendered once and mixed in twice, so both clicks are identical but for their gain.
    auto click = Render(0.06f, [&](float t) { return latch.BandOf(noise(), 2100, 1.5f) * Decay(t, 0.006f) * 1.6f; });
    Mix(all, click, 0);
    Mix(all, click, 0.045f, 0.7f);
    Mix(all, shut, opens ? 0.05f : 0.01f, opens ? 0.3f : 1);
    return all;
}

}  // namespace

std::vector<Sound> MakeVehicles() {
    std::vector<Sound> all;
    // The empty braces fill the place where the city loop in World.cpp puts its right side. Loops
    // must be true for what RenderLoop made.
    auto add = [&](const char* folder, std::string name, Samples samples, float loudness, bool loops = false) {
        all.push_back({folder, std::move(name), std::move(samples), {}, loops, loudness});
    };
    // Shared by the recipes below: adding, moving or changing one that draws noise alters those
    // after it. Siren and Horn draw none.
    Noise noise(3000);
    add("engines", "CarEngineLoop", Engine(noise, {60, 118, 0.35f, 0.8f}), -18, true);
    add("engines", "SportEngineLoop", Engine(noise, {84, 172, 0.2f, 1.1f}), -18, true);
    add("engines", "TruckEngineLoop", Engine(noise, {40, 74, 0.6f, 1.5f}), -18, true);
    add("engines", "HelicopterLoop", Helicopter(noise), -18, true);
    add("sirens", "SirenLoop", Siren(4.2f, 560, 1420), -17, true);
    add("horns", "CarHorn1", Horn(415, 498, 0.45f), -17);
    add("horns", "CarHorn2", Horn(370, 466, 0.8f), -17);
    add("horns", "CarHorn3", Horn(440, 554, 0.3f), -17);
    add("horns", "TruckHorn", Horn(196, 247, 1.1f), -17);
    add("tyres", "SkidLoop", Skid(noise), -20, true);
    // The same recipe four times; the crashes differ only because the generator has moved on.
    for (int i = 1; i <= 4; ++i) add("crashes", "CarCrash" + std::to_string(i), Crash(noise), -12);
    add("doors", "CarDoorOpens", Door(noise, true), -20);
    add("doors", "CarDoorShuts", Door(noise, false), -20);
    add("rolling", "RollLoop", Rolling(noise), -29, true);
    add("tyres", "SpringKnock1", Knock(noise, 74), -20);
    add("tyres", "SpringKnock2", Knock(noise, 58), -20);
    add("tyres", "ScrapeLoop", Scraping(noise), -20, true);
    add("engines", "CarStarts", Starter(noise), -18);
    add("engines", "Backfire1", Backfire(noise), -18);
    add("engines", "Backfire2", Backfire(noise), -18);
    add("engines", "TurboLoop", Turbo(noise), -18, true);
    add("engines", "TurboBlowOff", BlowOff(noise), -18);
    add("engines", "BoostLoop", Boost(noise), -18, true);
    add("engines", "CarStops", Stopping(noise), -18);
    return all;
}

}  // namespace sounds
