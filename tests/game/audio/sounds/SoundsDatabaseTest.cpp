#include "game/audio/sounds/SoundsDatabase.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/audio/AudioMixer.h"
#include "engine/audio/SoundFile.h"
#include "engine/scene/Assets.h"

namespace sounds_database_test {

using namespace game;

TEST(SoundsDatabaseTest, EveryKeyCanBeHeard) {
    const auto& groups = AudioMixer::Main().Groups;
    std::set<std::string> keys;
    for (const SoundSettings& sound : Assets::Load<SoundsDatabase>("SoundsDatabase")->Sounds) {
        EXPECT_TRUE(keys.insert(sound.Key).second) << sound.Key << " stands there twice";
        EXPECT_FALSE(sound.Clips.empty()) << sound.Key;
        for (const AudioClip& clip : sound.Clips) EXPECT_NE(SoundFile::Find(clip), nullptr) << sound.Key;
        EXPECT_TRUE(std::any_of(groups.begin(), groups.end(), [&](const AudioMixerGroup& group) {
            return group.Name == sound.AudioMixerGroup;
        })) << sound.Key;
        EXPECT_TRUE(!sound.Is3D || sound.MaxDistance > sound.MinDistance) << sound.Key;
    }
    EXPECT_TRUE(keys.contains("Rooster_Countdown"));
}

}  // namespace sounds_database_test
