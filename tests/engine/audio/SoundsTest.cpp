// The game's recordings, by numbers: faults that people would hear.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <string>
#include <vector>

#include "engine/audio/SoundFile.h"
#include "engine/storage/Content.h"
#include "tools/sounds/Loudness.h"

namespace sounds_test {

using namespace engine;

struct Recording {
    std::string Name, Folder;
    int Channels = 1;
    float Rate = 0;
    std::vector<float> Samples;

    float At(std::size_t frame) const { return Samples[frame * static_cast<std::size_t>(Channels)]; }
    std::size_t Frames() const { return Samples.size() / static_cast<std::size_t>(Channels); }
    bool Loops() const { return Name.ends_with("Loop") || Folder == "music"; }
};

const std::vector<Recording>& All() {
    static const std::vector<Recording> all = [] {
        std::vector<Recording> recordings;
        for (const std::string& path : Content::Files("sounds", ".ogg")) {
            std::size_t end = path.rfind('/'), begin = path.rfind('/', end - 1) + 1;
            Recording recording{path.substr(end + 1, path.size() - end - 5), path.substr(begin, end - begin), 1, 0, {}};
            const SoundFile* file = SoundFile::Find(AudioClip(recording.Name));
            if (file == nullptr) continue;
            recording.Channels = file->Channels();
            recording.Rate = static_cast<float>(file->Rate());
            for (std::int16_t sample : file->Decode()) recording.Samples.push_back(static_cast<float>(sample) / 32768);
            recordings.push_back(std::move(recording));
        }
        return recordings;
    }();
    return all;
}

TEST(SoundsTest, NoneIsClippedAndEachFolderIsEquallyLoud) {
    std::map<std::string, std::pair<float, float>> range;
    for (const Recording& sound : All()) {
        float peak = 0;
        for (float sample : sound.Samples) peak = std::max(peak, std::abs(sample));
        EXPECT_LT(peak, 0.99f) << sound.Name;
        float loudness = sounds::LoudnessOf(sound.Samples, sound.Channels, sound.Rate);
        auto [entry, isNew] = range.try_emplace(sound.Folder, loudness, loudness);
        entry->second = {std::min(entry->second.first, loudness), std::max(entry->second.second, loudness)};
    }
    EXPECT_GT(range.size(), 10u);
    for (const auto& [folder, loudness] : range) EXPECT_LT(loudness.second - loudness.first, 1.5f) << folder;
}

// …\  /\|/\  /…   the step across the seam is no greater than those next to it
TEST(SoundsTest, LoopsHaveNoJumpAtTheSeam) {
    int count = 0;
    for (const Recording& sound : All()) {
        if (!sound.Loops()) continue;
        ++count;
        std::size_t end = sound.Frames(), around = end / 100;
        float usual = 0;
        for (std::size_t i = 1; i < around; ++i) {
            usual = std::max(
                {usual, std::abs(sound.At(i) - sound.At(i - 1)), std::abs(sound.At(end - i) - sound.At(end - i - 1))});
        }
        EXPECT_LE(std::abs(sound.At(0) - sound.At(end - 1)), usual) << sound.Name;
    }
    EXPECT_GT(count, 8);
}

TEST(SoundsTest, StepsShotsAndBlowsDontRepeatThemselves) {
    std::map<std::string, int> variants;
    for (const Recording& sound : All()) {
        if (sound.Folder != "steps" && sound.Folder != "shots" && sound.Folder != "blows") continue;
        ++variants[sound.Name.substr(0, sound.Name.find_last_not_of("0123456789") + 1)];
    }
    EXPECT_GE(variants.size(), 12u);
    for (const auto& [name, count] : variants) EXPECT_GE(count, 4) << name;
}

TEST(SoundsTest, MusicHasDifferentParts) {
    int pieces = 0;
    for (const Recording& piece : All()) {
        if (piece.Folder != "music") continue;
        ++pieces;
        const float shortest = piece.Name == "HomeTheme" ? 40 : 60;  // s; the last scene's is heard once
        EXPECT_GE(static_cast<float>(piece.Frames()) / piece.Rate, shortest) << piece.Name;
        // loudness of the low and the high half, every ten seconds
        const auto parts = static_cast<std::size_t>(static_cast<float>(piece.Frames()) / piece.Rate / 10);
        float quietest[2] = {99, 99}, loudest[2] = {-99, -99}, low = 0;
        for (std::size_t part = 0; part < parts; ++part) {
            double sums[2] = {0, 0};
            for (std::size_t i = piece.Frames() * part / parts; i < piece.Frames() * (part + 1) / parts; ++i) {
                low += (piece.At(i) - low) * 0.06f;
                sums[0] += low * low;
                sums[1] += (piece.At(i) - low) * (piece.At(i) - low);
            }
            for (int half : {0, 1}) {
                auto level = static_cast<float>(
                    10 * std::log10(sums[half] / static_cast<double>(piece.Frames() / parts) + 1e-9));
                quietest[half] = std::min(quietest[half], level);
                loudest[half] = std::max(loudest[half], level);
            }
        }
        EXPECT_GT(loudest[0] - quietest[0] + loudest[1] - quietest[1], 6) << piece.Name;
    }
    EXPECT_GT(pieces, 0);
}

}  // namespace sounds_test
