// Footsteps, blows and voices.
#include "tools/sounds/Recipe.h"

namespace sounds {
namespace {

// Builds footsteps, blows, swings and voices out of filtered noise, sine waves and ringing modes.
// The Make functions at the bottom give each variant a freshly seeded Noise and pass it to a
// recipe, whose lambda computes the wave moment by moment inside Render. Recipes build on one
// another: BatHit and BodyFall start from Blow, BladeHit from Swing, and Mix lays further layers
// on top. A recipe takes its random values from that one Noise, so adding, removing or moving a
// draw changes what follows in the same variant.
std::string Numbered(const char* name, int variant) { return name + std::to_string(variant + 1); }

// A heel, then the sole: two short impacts.
Samples StepOn(float (*ground)(float t, Filter& a, Filter& b, Noise& noise), Noise& noise) {
    float toe = noise.Between(0.055f, 0.085f), soft = noise.Between(0.4f, 0.65f);
    Filter heelLow, heelA, heelB, toeLow, toeA, toeB;
    float deep = noise.Between(85, 110);
    return Render(0.3f, [&](float t) {
        float thump = Sine(deep * t) * Decay(t, 0.014f) * 0.7f + heelLow.LowOf(noise(), 260) * Decay(t, 0.01f) * 1.6f;
        float late = t - toe;
        // Until the sole lands, late is negative. The low thud is held at 0 here, and the ground
        // functions return 0 themselves before drawing noise, so a new ground function needs the
        // same check for t < 0.
        float second = late < 0 ? 0 : toeLow.LowOf(noise(), 340) * Decay(late, 0.012f) * Rise(late, 0.004f);
        return thump + second * soft + ground(t, heelA, heelB, noise) + ground(late, toeA, toeB, noise) * soft;
    });
}

float Asphalt(float t, Filter& a, Filter& b, Noise& noise) {
    if (t < 0) return 0;
    return a.BandOf(noise(), 1700, 0.6f) * Decay(t, 0.009f) * 0.6f +
           b.BandOf(noise(), 3800, 0.8f) * Decay(t, 0.018f) * Rise(t, 0.006f) * 0.35f;
}
float Grass(float t, Filter& a, Filter& b, Noise& noise) {
    if (t < 0) return 0;
    // The first draw only decides whether a grain occurs, and is above 0.985 whenever one does.
    // The second gives the grain its own size; reusing the first would make them nearly equal.
    float grains = noise() > 0.985f ? noise() * 6 : 0;  // blades bending
    return a.BandOf(grains, 3200, 1.2f) * Decay(t, 0.035f) * Rise(t, 0.008f) +
           b.BandOf(noise(), 2100, 0.5f) * Decay(t, 0.022f) * Rise(t, 0.01f) * 0.3f;
}
float Wood(float t, Filter& a, Filter&, Noise& noise) {
    if (t < 0) return 0;
    static const std::vector<Mode> board{
        {172, 0.03f, 1.0f}, {298, 0.024f, 0.7f}, {467, 0.016f, 0.5f}, {813, 0.01f, 0.35f}, {1290, 0.006f, 0.25f}};
    return Ring(t, board) * 0.7f + a.BandOf(noise(), 1900) * Decay(t, 0.005f) * 0.5f;
}
float Metal(float t, Filter& a, Filter&, Noise& noise) {
    if (t < 0) return 0;
    static const std::vector<Mode> plate{{233, 0.05f, 0.6f},  {571, 0.06f, 0.5f},   {917, 0.045f, 0.45f},
                                         {1483, 0.03f, 0.4f}, {2371, 0.025f, 0.3f}, {3610, 0.014f, 0.2f}};
    return Ring(t, plate) * 0.55f + a.BandOf(noise(), 2800) * Decay(t, 0.006f) * 0.4f;
}

// `weight`: 0 a slap, 1 a kick.
Samples Blow(Noise& noise, float weight) {
    Filter slap, flesh, crunch;
    float low = noise.Between(52, 66) - 12 * weight, bright = noise.Between(1000, 1700);
    float grain1 = noise.Between(0.008f, 0.014f), grain2 = noise.Between(0.02f, 0.03f), phase = 0;
    return Render(0.35f, [&](float t) {
        // The pitch slides, so the phase is summed in steps of frequency over Rate. Multiplying
        // the current frequency by t would apply each new pitch to the time already passed and
        // bend the tone.
        phase += (low + 150 * Decay(t, 0.012f)) / Rate;
        // Weight moves the mix from skin to body: at 1 the body is 1.5 times as strong and its
        // decay time is 0.06 instead of 0.035, while the skin falls to 0.6.
        float body = Sine(phase) * Decay(t, 0.035f + 0.025f * weight) * (1 + 0.5f * weight);
        float skin = slap.BandOf(noise(), bright, 0.6f) * Decay(t, 0.008f) * 2.2f;
        float meat = flesh.LowOf(noise(), 520 - 160 * weight) * Decay(t, 0.022f) * 1.8f;
        float grains = Decay(t - grain1, 0.004f) + Decay(t - grain2, 0.005f);
        return Push(1.8f * (body + skin * (1 - 0.4f * weight) + meat) +
                    crunch.BandOf(noise(), 2600, 1.5f) * grains * 0.9f);
    });
}

Samples Swing(Noise& noise, float seconds, float pitch) {
    Filter air, edge;
    float peak = noise.Between(0.42f, 0.58f);
    return Render(seconds, [&](float t) {
        // The bow climbs from 0 to 1 at the peak and falls back to 0 at the end. The peak lies
        // between 0.42 and 0.58, so neither inner division comes near zero, but seconds must be
        // above 0.
        float way = t / seconds, bow = way < peak ? way / peak : (1 - way) / (1 - peak);
        // Rounds the corners of the bow: 0.25 becomes 0.0625 * 2.5 = 0.156, and the air, scaled by
        // speed squared, is then at about 0.024.
        float speed = bow * bow * (3 - 2 * bow);
        return air.BandOf(noise(), pitch * (0.45f + speed), 1.3f) * speed * speed +
               edge.BandOf(noise(), pitch * 2.7f * (0.5f + speed), 1) * speed * speed * speed * 0.25f;
    });
}

Samples BatHit(Noise& noise) {
    auto wood =
        Detuned({{410, 0.03f, 1}, {790, 0.022f, 0.7f}, {1370, 0.014f, 0.5f}, {2240, 0.008f, 0.4f}}, noise, 0.07f);
    Samples hit = Blow(noise, 0.6f);
    Mix(hit, Render(0.25f, [&](float t) { return Push(Ring(t, wood) * 1.2f); }), 0, 0.8f);
    return hit;
}

Samples BladeHit(Noise& noise) {
    auto steel =
        Detuned({{2310, 0.05f, 0.5f}, {3470, 0.06f, 0.5f}, {5130, 0.04f, 0.4f}, {7240, 0.03f, 0.3f}}, noise, 0.05f);
    Filter cut;
    // The swing lasts 0.12 s and peaks 0.05 to 0.07 s in, so the steel, mixed in at 0.05 s,
    // arrives about when the blade is fastest.
    Samples hit = Swing(noise, 0.12f, 3000);
    Mix(hit,
        Render(0.35f,
               [&](float t) {
                   return Ring(t, steel) * 0.35f + cut.BandOf(noise(), 1500, 0.5f) * Decay(t, 0.018f) * 1.5f;
               }),
        0.05f);
    return hit;
}

Samples BodyFall(Noise& noise) {
    Samples fall = Blow(noise, 1);
    Mix(fall, Blow(noise, 0.9f), noise.Between(0.09f, 0.14f), 0.55f);
    Filter cloth;
    Mix(fall,
        Render(0.35f,
               [&](float t) { return cloth.BandOf(noise(), 900, 0.5f) * Rise(t, 0.05f) * Decay(t, 0.07f) * 0.7f; }),
        0.06f);
    return fall;
}

struct Vowel {
    float First, Second, Third;  // Hz, the mouth's resonances
};
struct Shout {
    Vowel From, To;
    float High, Low;  // Hz
    float Seconds, Rough;
};
// Vocal cords, breath and a mouth that changes shape.
Samples Cry(Noise& noise, const Shout& shout) {
    Saw cords;
    std::array<Filter, 3> mouth;
    Filter breath, throat;
    float wobble = 0;
    return Render(shout.Seconds, [&](float t) {
        // The sine peaks where way^0.6 is 0.5, at about 0.31, so a cry swells fast and dies away
        // slowly. The fractional powers of bow below need it not negative, so way has to stay
        // between 0 and 1.
        float way = t / shout.Seconds, bow = std::sin(Pi * std::pow(way, 0.6f));
        // Moves 0.4 percent of the way to a new random value on each call, which turns noise into
        // a slow drift of the pitch.
        wobble += (noise() - wobble) * 0.004f;
        float pitch = (shout.Low + (shout.High - shout.Low) * std::pow(bow, 1.5f)) * (1 + wobble * shout.Rough * 3);
        float source = cords(pitch) * (1 + noise() * shout.Rough) + breath.HighOf(noise(), 900) * 0.25f;
        source = throat.LowOf(source, 2400);
        auto form = [&](float from, float to) { return from + (to - from) * way; };
        float voice = mouth[0].BandOf(source, form(shout.From.First, shout.To.First), 7) +
                      mouth[1].BandOf(source, form(shout.From.Second, shout.To.Second), 9) * 0.7f +
                      mouth[2].BandOf(source, form(shout.From.Third, shout.To.Third), 9) * 0.35f;
        return Push(voice * 2.5f) * std::pow(bow, 0.7f) * Rise(t, 0.012f);
    });
}

constexpr Vowel A{750, 1150, 2500}, E{560, 1750, 2550}, O{480, 860, 2450}, U{380, 950, 2300}, Uh{620, 1150, 2400};

template <class Make>
void AddFour(std::vector<Sound>& all, const char* folder, const char* name, std::uint32_t seed, Make make) {
    for (int variant = 0; variant < 4; ++variant) {
        // A Noise per variant keeps a change in one from altering the others. Seed 100 yields 100,
        // 107, 114 and 121; callers space their seeds 100 apart, so these ranges never meet.
        Noise noise(seed + static_cast<std::uint32_t>(variant) * 7);
        all.push_back({folder, Numbered(name, variant), make(noise), {}});
    }
}

}  // namespace

std::vector<Sound> MakeSteps() {
    std::vector<Sound> all;
    AddFour(all, "steps", "StepAsphalt", 100, [](Noise& noise) { return StepOn(&Asphalt, noise); });
    AddFour(all, "steps", "StepGrass", 200, [](Noise& noise) { return StepOn(&Grass, noise); });
    AddFour(all, "steps", "StepWood", 300, [](Noise& noise) { return StepOn(&Wood, noise); });
    AddFour(all, "steps", "StepMetal", 400, [](Noise& noise) { return StepOn(&Metal, noise); });
    for (Sound& sound : all) sound.Loudness = -24;
    return all;
}

std::vector<Sound> MakeBlows() {
    std::vector<Sound> all;
    AddFour(all, "blows", "Punch", 500, [](Noise& noise) { return Blow(noise, noise.Between(0, 0.3f)); });
    AddFour(all, "blows", "Kick", 600, [](Noise& noise) { return Blow(noise, noise.Between(0.7f, 1)); });
    AddFour(all, "blows", "BatHit", 700, &BatHit);
    AddFour(all, "blows", "BladeHit", 800, &BladeHit);
    AddFour(all, "blows", "BodyFall", 900, &BodyFall);
    for (Sound& sound : all) sound.Loudness = -16;
    // The 20 blows made so far keep -16; the swings start at this index and get -24 below.
    std::size_t before = all.size();
    AddFour(all, "swings", "Swing", 1000, [](Noise& noise) { return Swing(noise, noise.Between(0.2f, 0.26f), 900); });
    AddFour(all, "swings", "HeavySwing", 1100,
            [](Noise& noise) { return Swing(noise, noise.Between(0.3f, 0.38f), 560); });
    for (std::size_t i = before; i < all.size(); ++i) all[i].Loudness = -24;
    return all;
}

std::vector<Sound> MakeVoices() {
    std::vector<Sound> all;
    constexpr std::array<Shout, 4> Hurt{{{Uh, O, 210, 130, 0.24f, 0.25f},
                                         {A, Uh, 240, 140, 0.3f, 0.3f},
                                         {E, Uh, 195, 120, 0.2f, 0.25f},
                                         {O, U, 225, 125, 0.34f, 0.2f}}};
    constexpr std::array<Shout, 4> Death{{{A, Uh, 300, 95, 0.8f, 0.35f},
                                          {A, O, 270, 85, 1.0f, 0.4f},
                                          {E, Uh, 285, 90, 0.7f, 0.35f},
                                          {Uh, U, 230, 80, 0.9f, 0.3f}}};
    for (int variant = 0; variant < 4; ++variant) {
        for (bool isWoman : {false, true}) {
            for (bool isLast : {false, true}) {
                Shout shout = (isLast ? Death : Hurt)[static_cast<std::size_t>(variant)];
                // Packs the three loop values into a distinct seed from 1200 to 1215; the highest
                // is variant 3, woman, last: 12 + 2 + 1.
                Noise noise(1200u + static_cast<std::uint32_t>(variant * 4 + isWoman * 2 + isLast));
                if (isWoman) {
                    shout.High *= 1.75f, shout.Low *= 1.8f, shout.Rough *= 0.6f;
                    for (Vowel* vowel : {&shout.From, &shout.To}) {
                        vowel->First *= 1.17f, vowel->Second *= 1.17f, vowel->Third *= 1.15f;
                    }
                }
                std::string name = std::string(isWoman ? "Woman" : "Man") + (isLast ? "Dies" : "Hurt");
                all.push_back({"voices", Numbered(name.c_str(), variant), Cry(noise, shout), {}});
                all.back().Loudness = -17;
            }
        }
    }
    constexpr std::array<Shout, 2> Monster{{{A, E, 920, 260, 1.7f, 0.7f}, {E, A, 840, 210, 1.9f, 0.8f}}};
    for (int variant = 0; variant < 2; ++variant) {
        Noise noise(1300u + static_cast<std::uint32_t>(variant));
        const Shout& high = Monster[static_cast<std::size_t>(variant)];
        Shout deep = high;  // a second throat, far below
        deep.High *= 0.24f, deep.Low *= 0.3f;
        Samples scream = Cry(noise, high);
        // The deep cry draws from the same Noise after the high one, so the two waver
        // independently. For variant 0 its pitch runs between 78 and about 221 Hz, before the
        // wobble.
        Mix(scream, Cry(noise, deep), 0, 0.9f);
        all.push_back({"voices", Numbered("MonsterScreams", variant), std::move(scream), {}});
    }
    return all;
}

}  // namespace sounds
