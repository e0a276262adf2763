// Weapons and explosions.
#include "tools/sounds/Recipe.h"

namespace sounds {
namespace {

// Builds gunshots, launchers, explosions, bullet impacts and the handling of weapons. MakeShots
// seeds a Noise for each sound and passes it to a recipe, which renders a short wave and may Mix
// further ones over it. Gun carries the numbers that tell one firearm from another in Shot, while
// Launch serves the three launchers and varies by pitch. Shot, Launch and Explosion finish with
// AddStreet, which lengthens the sound with echoes, so the clicks, bells and wind that callers mix
// in afterwards get no echo. Reloading and aiming are assembled from Click at set times.
struct Gun {
    float Power;   // 1: a pistol
    float Bright;  // Hz, at the start of the blast
    float Action;  // s, until the click of its mechanism; 0: inaudible
};

/// Houses reflect a shot: a few clear echoes, then a dull tail.
void AddStreet(Samples& shot, Noise& noise, float amount) {
    // The echoes are added to shot while the source is still being read, so the source has to be a
    // copy; otherwise echoes would be echoed again.
    Samples dry = shot;
    // Makes room for the tail before anything is written. The latest echo starts at 0.324 * 1.07 =
    // 0.347 s, well within the added 0.9 s, so the shifted index stays inside the buffer.
    shot.resize(shot.size() + CountOf(0.9f));
    for (float at : {0.081f, 0.137f, 0.213f, 0.324f}) {
        Filter dull;
        float gain = amount * 0.35f * Decay(at, 0.16f), delay = at * noise.Between(0.93f, 1.07f);
        for (std::size_t i = 0; i < dry.size(); ++i) {
            // Later echoes are duller: the cutoff falls from 2195 Hz at 0.081 s to 980 Hz at 0.324
            // s. It would reach 0 at 0.52 s, so an echo that late needs another formula.
            shot[i + CountOf(delay)] += dull.LowOf(dry[i], 2600 - 5000 * at) * gain;
        }
    }
    Room street(1.7f, 0.14f, 0.45f);
    for (std::size_t i = 0; i < shot.size(); ++i) {
        // Once the dry sound ends, the room is fed silence so that its tail can ring out. The shot
        // is mono, so just the left output is used.
        shot[i] += street(i < dry.size() ? dry[i] : 0).Left * amount * 0.16f;
    }
}

Samples Shot(Noise& noise, const Gun& gun) {
    Filter crack, blast, boom;
    auto metal = Detuned({{2150, 0.006f, 0.5f}, {3420, 0.008f, 0.5f}, {5230, 0.006f, 0.4f}}, noise, 0.06f);
    // More power means a lower thump: it settles at 44 to 54 Hz for a pistol and at 30 to 37 Hz
    // for a power of 2.1. Power has to be above 0 because of this division.
    float phase = 0, power = gun.Power, low = noise.Between(44, 54) / std::sqrt(power);
    Samples shot = Render(0.35f + 0.15f * power, [&](float t) {
        phase += (low + 130 * Decay(t, 0.01f)) / Rate;
        float snap = crack.HighOf(noise(), 1400) * Decay(t, 0.0016f) * 3;
        float fire = blast.LowOf(noise(), 350 + gun.Bright * Decay(t, 0.012f * power)) * Decay(t, 0.02f * power) * 2.6f;
        float thump = Sine(phase) * Decay(t, 0.035f * power) * 1.3f;
        float rumble = boom.LowOf(noise(), 180) * Decay(t, 0.06f * power) * 2.2f;
        float action = gun.Action > 0 ? Ring(t - gun.Action, metal) * 0.12f : 0;
        // The click is added outside Push, so the level of the blast does not change it.
        return Push(1.7f * (snap + fire + thump + rumble)) + action;
    });
    AddStreet(shot, noise, 0.8f + 0.25f * power);
    return shot;
}

Samples Explosion(Noise& noise) {
    Filter blast, rumble, debris;
    float phase = 0;
    Samples boom = Render(2.2f, [&](float t) {
        phase += (30 + 95 * Decay(t, 0.03f)) / Rate;
        float fire = blast.LowOf(noise(), 140 + 5200 * Decay(t, 0.07f)) * Decay(t, 0.16f) * 3;
        float deep = Sine(phase) * Decay(t, 0.22f) * 1.6f + rumble.LowOf(noise(), 90) * Decay(t, 0.4f) * 5;
        // The first draw picks rare moments, the second gives the piece its size. Without a fresh
        // draw the pieces would all be nearly equal, between 0.9985 and the top of the range.
        float pieces = noise() > 0.9985f ? noise() * 9 : 0;
        return Push(fire + deep) + debris.BandOf(pieces, 2400, 2) * Rise(t - 0.15f, 0.2f) * Decay(t - 0.15f, 0.4f);
    });
    AddStreet(boom, noise, 1);
    return boom;
}

Samples Ricochet(Noise& noise) {
    float high = noise.Between(2900, 4200), low = noise.Between(900, 1500), phase = 0;
    Filter hit;
    return Render(0.5f, [&](float t) {
        // The whistle falls towards low while wavering by 2 percent, 31 times a second. Summing
        // the phase keeps the tone continuous as its pitch moves.
        phase += (low + (high - low) * Decay(t, 0.11f)) * (1 + 0.02f * Sine(31 * t)) / Rate;
        return (Sine(phase) + 0.3f * Sine(2.01f * phase)) * Decay(t, 0.08f) * Rise(t, 0.004f) * 0.7f +
               hit.BandOf(noise(), 3000, 0.6f) * Decay(t, 0.004f) * 2;
    });
}

/// A bullet hitting stone: a crack, then falling crumbs.
Samples InStone(Noise& noise) {
    Filter crack, body, crumbs;
    float middle = noise.Between(700, 1100);
    return Render(0.32f, [&](float t) {
        float piece = noise() > 0.996f ? noise() * 5 : 0;
        return Push(crack.HighOf(noise(), 2200) * Decay(t, 0.003f) * 2.4f +
                    body.BandOf(noise(), middle, 0.8f) * Decay(t, 0.014f) * 2.2f) +
               crumbs.BandOf(piece, 3600, 2) * Rise(t - 0.03f, 0.03f) * Decay(t - 0.03f, 0.07f);
    });
}
Samples InMetal(Noise& noise) {
    float low = noise.Between(520, 760);
    // The ratios are not whole numbers, which makes the sheet clang rather than sound a clear
    // note.
    auto sheet = Detuned(
        {{low, 0.035f, 0.8f}, {low * 2.31f, 0.028f, 0.7f}, {low * 4.17f, 0.018f, 0.5f}, {low * 7.3f, 0.01f, 0.4f}},
        noise, 0.05f);
    Filter hit;
    return Render(0.35f, [&](float t) {
        return Push(Ring(t, sheet) * 0.7f + hit.HighOf(noise(), 1800) * Decay(t, 0.002f) * 2.6f);
    });
}
Samples InWood(Noise& noise) {
    float low = noise.Between(260, 380);
    auto board = Detuned({{low, 0.012f, 1}, {low * 2.6f, 0.008f, 0.6f}, {low * 5.1f, 0.005f, 0.3f}}, noise, 0.06f);
    Filter splinters;
    return Render(0.2f, [&](float t) {
        return Push(Ring(t, board) * 1.1f + splinters.BandOf(noise(), 2600, 0.8f) * Decay(t, 0.006f) * 1.6f);
    });
}
/// Dull, to make it clear that the shot hit a person.
Samples InBody(Noise& noise) {
    Filter slap, thud;
    float phase = 0, low = noise.Between(85, 110);
    return Render(0.2f, [&](float t) {
        phase += (low + 90 * Decay(t, 0.01f)) / Rate;
        return Push(Sine(phase) * Decay(t, 0.03f) * 1.5f + thud.LowOf(noise(), 600) * Decay(t, 0.018f) * 2.4f +
                    slap.BandOf(noise(), 1900, 0.7f) * Decay(t, 0.005f) * 1.4f);
    });
}

Samples Click(Noise& noise, float pitch) {
    // The partials follow pitch, so one number sets the size of the metal part: 1000 gives 1000,
    // 1630 and 2710 Hz before detuning.
    auto metal =
        Detuned({{pitch, 0.007f, 1}, {pitch * 1.63f, 0.006f, 0.7f}, {pitch * 2.71f, 0.004f, 0.6f}}, noise, 0.05f);
    Filter scrape;
    return Render(
        0.08f, [&](float t) { return Ring(t, metal) * 0.6f + scrape.BandOf(noise(), pitch * 2) * Decay(t, 0.004f); });
}

/// Taking aim: two clicks, and the swinging sling.
Samples TakeAim(Noise& noise) {
    // One factor scales both clicks and the cloth, so they vary together and seem to belong to the
    // same weapon.
    const float weapon = noise.Between(0.85f, 1.2f);
    Samples all = Click(noise, 1100 * weapon);
    Mix(all, Click(noise, 2100 * weapon), noise.Between(0.05f, 0.1f));
    Filter cloth;
    Mix(all,
        Render(0.5f, [&](float t) { return cloth.BandOf(noise(), 1500 * weapon) * Rise(t, 0.06f) * Decay(t, 0.1f); }),
        0.08f, 0.12f);
    return all;
}

/// A single shot: the bolt is worked by hand afterwards.
Samples SniperRifle(Noise& noise) {
    // Action is 0 because the bolt follows as separate clicks. The shot lasts 0.755 s plus 0.9 s
    // of street, so both clicks start within it.
    Samples all = Shot(noise, {2.7f, 8400, 0});
    Mix(all, Click(noise, 1500), 0.52f, 0.5f);
    Mix(all, Click(noise, 950), 0.7f, 0.6f);
    return all;
}

/// A wide tube blowing out its contents.
Samples Launch(Noise& noise, float pitch) {
    Filter tube, breath;
    float phase = 0;
    Samples thump = Render(0.4f, [&](float t) {
        phase += pitch * (1 + 2.4f * Decay(t, 0.016f)) / Rate;
        return Push(Sine(phase) * Decay(t, 0.06f) * 1.8f + tube.BandOf(noise(), pitch * 6, 4) * Decay(t, 0.035f) * 4 +
                    breath.LowOf(noise(), 700 + 2600 * Decay(t, 0.01f)) * Decay(t, 0.02f) * 1.6f);
    });
    AddStreet(thump, noise, 0.5f);
    return thump;
}
/// Also throws a handful of glitter.
Samples DiscoLaunch(Noise& noise) {
    Samples all = Launch(noise, 96);
    float at = 0.04f;
    for (const float pitch : {1318.5f, 1661.2f, 1975.5f, 2637.0f, 3322.4f}) {
        const std::vector<Mode> bell{{pitch, 0.09f, 0.5f}, {pitch * 2.76f, 0.03f, 0.2f}};
        Mix(all, Render(0.6f, [&](float t) { return Ring(t, bell); }), at, 0.5f);
        // The bells start 55 ms apart, the last at 0.26 s. It ends at 0.86 s, before the 1.3 s of
        // the launch are over.
        at += 0.055f;
    }
    return all;
}
/// Also stirs up a wind.
Samples TornadoLaunch(Noise& noise) {
    constexpr float Length = 1.3f;  // s
    Samples all = Launch(noise, 62);
    Filter wind, howl;
    const auto gust = [&](float t) {
        // Rise fed with the remaining time fades the wind out, so Render must be given this same
        // Length.
        const float strength = Rise(t, 0.35f) * Rise(Length - t, 0.8f);
        return (wind.LowOf(noise(), 300 + 900 * strength) + howl.BandOf(noise(), 420 + 380 * strength, 12) * 2) *
               strength;
    };
    Mix(all, Render(Length, gust), 0.04f, 0.9f);
    return all;
}

Samples Reload(Noise& noise) {
    // Starts empty, so its length comes from what is mixed in: the last click begins at 0.63 s and
    // lasts 0.08 s.
    Samples all;
    Filter slide;
    Mix(all, Click(noise, 1300), 0);
    Mix(all,
        Render(0.13f,
               [&](float t) { return slide.BandOf(noise(), 2500 + 5000 * t, 2) * Rise(t, 0.05f) * Decay(t, 0.05f); }),
        0.08f, 0.7f);
    Mix(all, Click(noise, 900), 0.36f, 1.3f);
    Mix(all, Click(noise, 1900), 0.55f, 0.9f);
    Mix(all, Click(noise, 1200), 0.63f, 1.2f);
    return all;
}

/// A long magazine comes out and another goes in, then the bolt.
Samples ReloadRifle(Noise& noise) {
    Samples all;
    Filter slide;
    // Rendered once and used twice, for the magazine coming out at 0.06 s and the other going in
    // at 0.92 s.
    const Samples pull = Render(
        0.16f, [&](float t) { return slide.BandOf(noise(), 1500 + 3500 * t, 2) * Rise(t, 0.05f) * Decay(t, 0.06f); });
    Mix(all, Click(noise, 820), 0);
    Mix(all, pull, 0.06f, 0.6f);
    Mix(all, Click(noise, 620), 0.5f, 1.5f);
    Mix(all, Click(noise, 1050), 0.56f);
    Mix(all, pull, 0.92f, 0.9f);
    Mix(all, Click(noise, 1500), 1.02f, 1.1f);
    Mix(all, Click(noise, 760), 1.14f, 1.4f);
    return all;
}
/// Pulled out of the jacket, and ready.
Samples DrawGun(Noise& noise) {
    Filter cloth;
    Samples all = Render(0.2f, [&](float t) {
        return cloth.BandOf(noise(), 900 + 2200 * t, 0.7f) * Rise(t, 0.08f) * Rise(0.2f - t, 0.1f) * 0.5f;
    });
    Mix(all, Click(noise, 1400), 0.16f, 0.8f);
    Mix(all, Click(noise, 2100), 0.2f, 0.5f);
    return all;
}

Samples Glass(Noise& noise) {
    Samples all;
    Filter burst;
    Mix(all, Render(0.2f, [&](float t) { return burst.HighOf(noise(), 2500) * Decay(t, 0.02f) * 1.5f; }), 0);
    for (int i = 0; i < 34; ++i) {
        // The power crowds the pieces towards the start: a draw of 0.5 lands at 0.55 * 0.218 =
        // 0.12 s rather than 0.275 s. Later pieces are also quieter, through the factor 1 - at.
        float at = 0.55f * std::pow(noise.Between(0, 1), 2.2f), pitch = noise.Between(2200, 9500);
        std::vector<Mode> piece{{pitch, noise.Between(0.01f, 0.05f), 1}, {pitch * 1.47f, 0.012f, 0.5f}};
        Mix(all, Render(0.25f, [&](float t) { return Ring(t, piece); }), at, noise.Between(0.1f, 0.4f) * (1 - at));
    }
    return all;
}

}  // namespace

std::vector<Sound> MakeShots() {
    std::vector<Sound> all;
    auto add = [&](const char* folder, const char* name, int count, float loudness, auto make) {
        for (int variant = 0; variant < count; ++variant) {
            // The seed depends on the position in the list: the first Revolver has 50 sounds
            // before it and gets 2650. Inserting a sound or changing a count reseeds those after
            // it, so add new ones at the end to keep the rest as they are.
            Noise noise(static_cast<std::uint32_t>(2000 + all.size() * 13));
            all.push_back({folder, count == 1 ? name : name + std::to_string(variant + 1), make(noise), {}});
            all.back().Loudness = loudness;
        }
    };
    add("shots", "Pistol", 4, -11, [](Noise& noise) { return Shot(noise, {1, 5200, 0.045f}); });
    add("shots", "MachineGun", 4, -11, [](Noise& noise) { return Shot(noise, {0.8f, 6800, 0.03f}); });
    add("shots", "Rifle", 4, -11, [](Noise& noise) { return Shot(noise, {1.5f, 7600, 0}); });
    add("shots", "Shotgun", 4, -11, [](Noise& noise) { return Shot(noise, {2.1f, 4200, 0}); });
    add("explosions", "Explosion", 4, -10, &Explosion);
    add("impacts", "Ricochet", 4, -19, &Ricochet);
    add("impacts", "GlassBreaks", 4, -19, &Glass);
    add("weapons", "Reload", 1, -22, &Reload);
    add("weapons", "EmptyGun", 1, -22, [](Noise& noise) { return Click(noise, 1700); });
    add("weapons", "AimAt", 1, -22, &TakeAim);
    add("strikes", "ShotStone", 4, -18, &InStone);
    add("strikes", "ShotMetal", 4, -18, &InMetal);
    add("strikes", "ShotWood", 4, -18, &InWood);
    add("strikes", "ShotBody", 4, -18, &InBody);
    add("weapons", "Smoke", 1, -22, [](Noise& noise) {
        Filter thump, hiss;
        return Render(1.3f, [&](float t) {
            return thump.LowOf(noise(), 240) * Decay(t, 0.05f) * 3 +
                   hiss.BandOf(noise(), 2600 - 900 * t, 0.6f) * Rise(t, 0.03f) * Decay(t, 0.28f);
        });
    });
    add("weapons", "Shock", 1, -22, [](Noise& noise) {
        Saw hum;
        Filter crackle;
        float spark = 0;
        return Render(0.7f, [&](float t) {
            if (noise() > 0.994f) spark = 1;
            // A spark loses 0.8 percent per call and halves in about 86 calls. A new one starts
            // again at 1 instead of adding to the old.
            spark *= 0.992f;
            return (Push(hum(118) * 3) * 0.35f + crackle.HighOf(noise(), 2400) * spark * 1.6f) * Rise(t, 0.01f) *
                   Decay(t, 0.24f);
        });
    });
    add("weapons", "Drone", 1, -22, [](Noise& noise) {
        std::array<Saw, 4> rotors{Saw{0}, Saw{0.2f}, Saw{0.5f}, Saw{0.7f}};
        Filter air, dull;
        return Render(1.6f, [&](float t) {
            const float bow = Rise(t, 0.2f) * Rise(1.6f - t, 0.5f), pitch = 190 + 60 * bow;
            float sum = 0;
            // The rotors run 1.3 percent apart, at 250, 253.25, 256.5 and 259.75 Hz when bow is 1,
            // and so beat against each other.
            for (std::size_t i = 0; i < rotors.size(); ++i)
                sum += rotors[i](pitch * (1 + 0.013f * static_cast<float>(i)));
            return (dull.LowOf(sum, 1900) * 0.3f + air.BandOf(noise(), 1400, 0.8f) * 0.25f) * bow;
        });
    });
    add("shots", "Revolver", 4, -11, [](Noise& noise) { return Shot(noise, {1.5f, 3600, 0.09f}); });
    add("shots", "SniperRifle", 4, -11, &SniperRifle);
    add("shots", "Launcher", 4, -11, [](Noise& noise) { return Launch(noise, 74); });
    add("shots", "DiscoLauncher", 4, -11, &DiscoLaunch);
    add("shots", "TornadoGun", 4, -11, &TornadoLaunch);
    add("weapons", "ReloadRifle", 1, -22, &ReloadRifle);
    add("weapons", "DrawGun", 1, -22, &DrawGun);
    add("weapons", "AimAtAgain", 3, -22, &TakeAim);
    return all;
}

}  // namespace sounds
