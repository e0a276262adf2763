// The sounds of windows, money and missions.
#include "tools/sounds/Recipe.h"

namespace sounds {
namespace {

// Twelve semitones double the pitch: 12 gives 880 Hz, -9 about 262 Hz.
float NoteOf(int semitones) { return 440 * std::pow(2.0f, static_cast<float>(semitones) / 12); }  // 0: a'

// A small bar of wood or metal, struck.
Samples Bell(float pitch, float half, float hard = 0.4f) {
    // The upper tones, at 3.93 and 9.2 times the pitch, are no whole multiples, which makes it
    // sound struck. Their decay times are 0.3 and 0.1 of `half`, so the strike is bright and then
    // the plain pitch remains. The length follows `half` too: 0.1 renders 0.75 s.
    return Render(half * 7 + 0.05f, [&](float t) {
        return (Sine(pitch * t) * Decay(t, half) + hard * Sine(pitch * 3.93f * t) * Decay(t, half * 0.3f) +
                hard * 0.5f * Sine(pitch * 9.2f * t) * Decay(t, half * 0.1f)) *
               Rise(t, 0.001f);
    });
}

Samples Slide(float from, float to, float seconds) {
    float phase = 0;
    return Render(seconds, [&](float t) {
        float way = t / seconds;
        // The phase is summed because the pitch changes; Sine(pitch * t) would bend it wrongly.
        // This needs Render to ask for the samples in order, once each. The glide is even in
        // semitones, not in Hz: from 330 to 880 it passes about 539 halfway.
        phase += from * std::pow(to / from, way) / Rate;
        // The envelope is 0 at both ends and, through the square root, highest after a quarter of
        // the time.
        return (Sine(phase) + 0.2f * Sine(2 * phase)) * std::sin(Pi * std::sqrt(way));
    });
}

Samples Buzz(float pitch, float seconds) {
    Saw saw, low(0.5f);
    Filter soft;
    return Render(seconds, [&](float t) {
        return soft.LowOf(saw(pitch) + low(pitch * 0.5f), 1100) * Rise(t, 0.006f) * Rise(seconds - t, 0.04f);
    });
}

// A group of brass players: the tone opens up as they blow.
Samples Brass(std::initializer_list<int> notes, float seconds) {
    Samples all;
    for (int note : notes) {
        Saw a, b(0.4f);
        Filter bell;
        float pitch = NoteOf(note);
        Mix(all,
            Render(seconds + 0.25f,
                   [&](float t) {
                       // After `seconds` the note is released into the extra 0.25 s. `held` lowers
                       // the volume and the filter's limit together, so the tone also gets duller.
                       float held = t < seconds ? 1 : Decay(t - seconds, 0.05f), blow = Rise(t, 0.035f);
                       float vibrato = 1 + 0.004f * Sine(5.2f * t) * Rise(t - 0.2f, 0.3f);
                       // As `blow * held` goes from 0 to 1, the limit goes from 1.2 to 5.7 times
                       // the pitch: at 440 Hz from 528 to 2508 Hz.
                       return bell.LowOf(a(pitch * vibrato) + b(pitch * vibrato * 1.004f),
                                         pitch * (1.2f + 4.5f * blow * held), 0.9f) *
                              blow * held;
                   }),
            0, 0.5f);
    }
    return all;
}

Samples Melody(std::initializer_list<std::array<float, 2>> notes, float half) {  // semitones, s
    Samples all;
    for (auto [note, at] : notes) Mix(all, Bell(NoteOf(static_cast<int>(note)), half), at);
    return all;
}

void AddHall(Samples& samples, float amount) {
    Samples dry = samples;
    // The added 0.7 s are zeros, so there the hall rings on alone after the dry sound.
    samples.resize(samples.size() + CountOf(0.7f));
    Room hall(1.1f, 0.18f, 0.35f);
    for (std::size_t i = 0; i < samples.size(); ++i) samples[i] += hall(i < dry.size() ? dry[i] : 0).Left * amount;
}

}  // namespace

std::vector<Sound> MakeInterface() {
    std::vector<Sound> all;
    // `samples` is a copy, so the hall leaves the caller's sound alone. The loudness is just noted
    // here; Finish brings the sound to it later.
    auto add = [&](const char* folder, const char* name, Samples samples, float loudness, float hall = 0.12f) {
        if (hall > 0) AddHall(samples, hall);
        all.push_back({folder, name, std::move(samples), {}, false, loudness});
    };
    add("buttons", "Click", Melody({{7, 0}}, 0.014f), -25, 0.05f);
    Samples on = Melody({{3, 0}, {10, 0.045f}}, 0.016f), off = Melody({{10, 0}, {3, 0.045f}}, 0.016f);
    add("buttons", "SwitchOn", on, -25, 0.05f);
    add("buttons", "SwitchOff", off, -25, 0.05f);
    add("buttons", "WindowOpens", Slide(330, 880, 0.13f), -25);
    add("buttons", "WindowCloses", Slide(780, 300, 0.12f), -25);
    Samples deny = Buzz(147, 0.09f);
    Mix(deny, Buzz(139, 0.15f), 0.12f);
    add("buttons", "Denied", deny, -25, 0.05f);
    add("buttons", "Message", Melody({{12, 0}, {17, 0.09f}}, 0.035f), -25);

    Noise noise(5000);
    Samples cash;
    // The coins start 0.028 s apart plus up to 0.01 s, so they stay in order, and the last begins
    // by 0.122 s, before the two clear bells.
    for (int i = 0; i < 5; ++i)
        Mix(cash, Bell(noise.Between(3300, 5400), 0.03f, 0.6f),
            0.028f * static_cast<float>(i) + noise.Between(0, 0.01f), 0.5f);
    Mix(cash, Bell(2637, 0.09f), 0.15f, 0.9f);
    Mix(cash, Bell(3520, 0.11f), 0.19f, 0.7f);
    add("rewards", "Cash", cash, -20);
    add("rewards", "Pickup", Melody({{12, 0}, {19, 0.06f}}, 0.05f), -20);
    add("rewards", "Heal", Melody({{0, 0}, {4, 0.07f}, {7, 0.14f}, {12, 0.21f}}, 0.1f), -20, 0.3f);
    add("rewards", "Star", Melody({{19, 0}, {24, 0.05f}, {31, 0.1f}}, 0.14f), -20, 0.35f);
    add("rewards", "Reward", Melody({{3, 0}, {7, 0.08f}, {10, 0.16f}, {15, 0.24f}, {19, 0.34f}, {22, 0.34f}}, 0.16f),
        -20, 0.3f);

    // Three short tones and a long one.
    Samples count;
    // The index is the start in seconds. The long tone follows at 3, an octave higher: 15 - 3 =
    // 12.
    for (int i = 0; i < 3; ++i) Mix(count, Bell(NoteOf(3), 0.06f), static_cast<float>(i));
    Mix(count, Bell(NoteOf(15), 0.22f), 3);
    add("rewards", "Countdown", count, -20, 0.2f);

    // The lowest notes climb from -9 over -7 to -5. Each chord is held until shortly before the
    // next: the second until 0.22 + 0.1 = 0.32 s, the third starts at 0.36.
    Samples passed = Brass({-9, -2, 3}, 0.16f);
    Mix(passed, Brass({-9, -2, 3}, 0.1f), 0.22f);
    Mix(passed, Brass({-7, 0, 5}, 0.2f), 0.36f);
    Mix(passed, Brass({-5, 2, 7, 10}, 1.1f), 0.62f);
    Mix(passed, Melody({{22, 0}, {26, 0.09f}, {29, 0.18f}, {34, 0.27f}}, 0.2f), 0.66f, 0.25f);
    add("endings", "MissionPassed", passed, -16, 0.35f);
    Samples failed = Brass({-9, -6, -2}, 0.3f);
    Mix(failed, Brass({-11, -7, -4}, 0.3f), 0.4f);
    Mix(failed, Brass({-14, -9, -6, -2}, 1.2f), 0.8f);
    add("endings", "MissionFailed", failed, -16, 0.35f);
    Samples raised = Brass({-9, -5, -2, 3}, 0.12f);
    Mix(raised, Brass({-4, 0, 3, 8}, 0.7f), 0.18f);
    Mix(raised, Melody({{20, 0}, {24, 0.07f}, {27, 0.14f}, {32, 0.21f}}, 0.16f), 0.2f, 0.3f);
    add("endings", "LevelUp", raised, -16, 0.35f);
    return all;
}

}  // namespace sounds
