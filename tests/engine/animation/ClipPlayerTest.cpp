#include "engine/animation/ClipPlayer.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/animation/ClipReader.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiTransform.h"

namespace engine {
namespace {

struct Listener : Component {
    void OnAnimationEvent(std::string_view name, std::string_view text) override {
        Heard += std::string(name) + "(" + std::string(text) + ")";
    }
    std::string Heard;
};

struct ClipPlayerTest : testing::Test {
    void SetUp() override {
        ClipReader(clips).Read(
            "clip grow 1\nat Arrow scale 0 1 1 1,1 3 3 3\ncall Half .5 x\n"
            "clip swing 1 loop\nat . position 0,.5 2,1\ncall Tick 0\n",
            "test.clips");
        object = SceneObject::Create("panel", nullptr, false);
        arrow = SceneObject::Create("Arrow", &object->GetTransform());
        player = object->Add<ClipPlayer>();
        listener = object->Add<Listener>();
        player->SetClip(clips.at("grow").get());
        object->SetActive(true);
    }
    void TearDown() override { FrameLoop::Reset(); }
    static void Step(int frames) {
        for (int i = 0; i < frames; ++i) FrameLoop::Step(0.1f);
    }

    ClipReader::Clips clips;
    SceneObject *object = nullptr, *arrow = nullptr;
    ClipPlayer* player = nullptr;
    Listener* listener = nullptr;
};

TEST_F(ClipPlayerTest, PlaysToItsEndAndRaisesItsEvents) {
    player->Play();
    Step(5);
    EXPECT_NEAR(arrow->GetTransform().LocalScale().x, 2, 0.01f);
    EXPECT_TRUE(player->IsPlaying());
    Step(7);
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_EQ(arrow->GetTransform().LocalScale().x, 3);
    EXPECT_EQ(listener->Heard, "Half(x)");
}

TEST_F(ClipPlayerTest, RewoundSampledAndStoppedItShowsTheFirstFrame) {
    player->Play();
    Step(6);
    player->Rewind();
    player->Sample();
    player->Stop();
    Step(2);
    EXPECT_EQ(arrow->GetTransform().LocalScale().x, 1);
}

TEST_F(ClipPlayerTest, LoopsInRealTimeWhileTheGameIsPaused) {
    player->SetClip(clips.at("swing").get());
    player->Play();
    Clock::SetTimeScale(0);
    Step(3);
    EXPECT_EQ(player->NormalizedTime(), 0);
    player->UsesRealTime = true;
    Step(15);
    EXPECT_NEAR(player->NormalizedTime(), 1.5f, 0.01f);
    EXPECT_NEAR(object->GetTransform().LocalPosition().x, 2, 0.01f);
    EXPECT_EQ(listener->Heard, "Tick()Tick()");
}

TEST_F(ClipPlayerTest, ShownAgainItContinuesButDoesNotReplay) {
    player->PlaysAtOnce = true;
    player->Play();
    Step(5);
    object->SetActive(false);
    object->SetActive(true);
    Step(1);
    EXPECT_GT(arrow->GetTransform().LocalScale().x, 2.1f);
    Step(6);
    object->SetActive(false);
    object->SetActive(true);
    Step(1);
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_EQ(arrow->GetTransform().LocalScale().x, 3);
}

TEST_F(ClipPlayerTest, MovesWidgets) {
    SceneObject* canvas = SceneObject::CreateCanvas("canvas");
    SceneObject* badge = SceneObject::Create("badge", &canvas->GetTransform());
    auto* image = badge->Add<Image>();
    auto* pulse = badge->Add<ClipPlayer>();
    pulse->DefaultClip = "Appear";
    pulse->Clips = {"TutorialArrow"};
    pulse->Sample();
    EXPECT_EQ(image->Color.A, 0);
    pulse->Play();
    Step(4);
    EXPECT_EQ(image->Color.A, 1);
    EXPECT_FALSE(pulse->Play("Shake")) << "it is not one of its clips";
    EXPECT_TRUE(pulse->Play("TutorialArrow"));
    Step(4);
    EXPECT_NEAR(badge->GetUiTransform()->AnchoredPosition.y, 18, 0.1f);
}

}  // namespace
}  // namespace engine
