#include <gtest/gtest.h>

#include <algorithm>

#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "game/audio/music/MusicManager.h"
#include "game/audio/sounds/SoundController.h"
#include "game/audio/sounds/SoundsDatabase.h"
#include "game/audio/sounds/SoundsManager.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/pools/AbstractPoolableElement.h"

namespace {

using namespace game;

struct AudioManagersTest : testing::Test {
    ~AudioManagersTest() override { FrameLoop::Reset(); }
    static void Run(float seconds) {
        for (float time = 0; time < seconds; time += 1 / 60.0f) FrameLoop::Step(1 / 60.0f);
    }
};

TEST_F(AudioManagersTest, ASoundGetsMoreSourcesUpToALimit) {
    struct {
        bool BlocksDuplicates;
        int Plays, Sources;
    } cases[] = {{false, 3, 3}, {false, 10, 8}, {true, 3, 1}};
    for (const auto& test : cases) {
        SoundSettings settings;
        settings.Key = "Horn";
        settings.BlockDuplicates = test.BlocksDuplicates;
        settings.Clips = {AudioClip("StreetTheme")};
        SceneObject* object = SceneObject::Create("Sound");
        object->Add<AudioSource>();
        auto* sound = object->Add<SoundController>();
        sound->InitializeSettings(settings);
        for (int i = 0; i < test.Plays; ++i) sound->Play({1, 2, 3});
        EXPECT_EQ(object->GetAllInChildren<AudioSource>().size(), static_cast<std::size_t>(test.Sources));
        sound->Stop();
        EXPECT_FALSE(object->Get<AudioSource>()->IsPlaying());
    }
}

TEST_F(AudioManagersTest, SoundsCanBeSwitchedOff) {
    SoundsDatabase database;
    database.Sounds.resize(1);
    database.Sounds[0].Key = "Horn";
    database.Sounds[0].Clips = {AudioClip("StreetTheme")};
    ConfigProviderService configs({ConfigEntry(&database)});
    SceneObject* object = Templates::Make("SoundsManager", nullptr, false);
    auto* manager = object->Get<SoundsManager>();
    manager->Construct(&configs);
    object->SetActive(true);
    auto plays = [&] {
        manager->Play("Horn");
        const auto sources = object->GetAllInChildren<AudioSource>();
        return std::any_of(sources.begin(), sources.end(), [](AudioSource* source) {
            return source->Clip == AudioClip("StreetTheme") && source->IsPlaying();
        });
    };
    float before = 0, volume = 0;
    AudioMixer::Main().GetVolume("EffectsVolume", before);
    manager->SetEnabled(false);
    EXPECT_FALSE(plays());
    AudioMixer::Main().GetVolume("EffectsVolume", volume);
    EXPECT_EQ(volume, -80);
    manager->SetEnabled(true);
    EXPECT_TRUE(plays());
    AudioMixer::Main().GetVolume("EffectsVolume", volume);
    EXPECT_EQ(volume, before);
}

TEST_F(AudioManagersTest, ObjectsPreparedInAPoolAreSilent) {
    SoundsDatabase database;
    database.Sounds.resize(1);
    database.Sounds[0].Key = "ShotStone";  // for a bullet's dust
    database.Sounds[0].Clips = {AudioClip("StreetTheme")};
    ConfigProviderService configs({ConfigEntry(&database)});
    SceneObject* sounds = Templates::Make("SoundsManager", nullptr, false);
    sounds->Get<SoundsManager>()->Construct(&configs);
    sounds->SetActive(true);
    auto isHeard = [&] {
        const auto sources = sounds->GetAllInChildren<AudioSource>();
        return std::any_of(sources.begin(), sources.end(), [](AudioSource* source) {
            return source->Clip == AudioClip("StreetTheme") && source->IsPlaying();
        });
    };
    auto* dust = Templates::Make("ShotDust")->Get<AbstractPoolableElement>();
    dust->Deactivate();
    EXPECT_FALSE(isHeard());
    dust->Activate();
    EXPECT_TRUE(isHeard());
}

TEST_F(AudioManagersTest, ThemesFadeIntoEachOther) {
    SceneObject* object = Templates::Make("MusicManager");
    auto* music = object->Get<MusicManager>();
    AudioSource& source = *object->Get<AudioSource>();
    music->Play("STREET");
    music->SetVolume(0.6f, 0.2f);
    Run(0.3f);
    EXPECT_NEAR(source.Volume, 0.6f, 1e-4f);
    music->SetAudio("Chase", 0.5f);
    Run(0.15f);
    EXPECT_LT(source.Volume, 0.4f);
    EXPECT_EQ(source.Clip, AudioClip("StreetTheme"));
    Run(0.5f);
    EXPECT_EQ(source.Clip, AudioClip("ChaseTheme"));
    EXPECT_NEAR(source.Volume, 0.6f, 1e-4f);
    for (const char* theme : {"Street", "Chase"}) {  // in quick succession
        music->SetAudio(theme, 0.5f);
        EXPECT_EQ(music->CurrentTheme(), theme);  // the one to return to
        Run(0.2f);
    }
    Run(0.5f);
    EXPECT_NEAR(source.Volume, 0.6f, 1e-4f);
    music->SetAudio("Chase", 0.5f);
    music->SetVolume(0.9f, 0.2f);  // the new theme's
    Run(0.2f);
    EXPECT_LT(source.Volume, 0.4f);
    Run(0.5f);
    EXPECT_NEAR(source.Volume, 0.9f, 1e-4f);
    music->Play("Nobody");
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_EQ(music->CurrentTheme(), "Nobody");
}

}  // namespace
