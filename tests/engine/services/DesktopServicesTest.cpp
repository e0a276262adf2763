/*
 * Plays a rewarded advertisement through the desktop AdNetwork and checks the order of its
 * notifications. The fixture's listeners each append a word to Log, so one string comparison
 * covers both what was reported and in which order. Time passes only through Play, which steps the
 * frame loop, and TapClose works the close button through the same pointer input that the
 * interface reads.
 */
#include <gtest/gtest.h>

#include <string>

#include "engine/input/Pointers.h"
#include "engine/program/Application.h"
#include "engine/services/AdNetwork.h"
#include "engine/ui/UiTransform.h"
#include "engine/ui/UiTree.h"

namespace desktop_services_test {

using namespace engine;

struct AdsTest : testing::Test, Lifetime {
    std::string Log;
    AdNetwork& Ads = AdNetwork::Current();

    AdsTest() {
        Application::SetNetwork(true);
        Ads.OnStarted().Add({this, [this](bool) { Log += "started "; }});
        AdNotifications& of = Ads.Of(AdFormat::Rewarded);
        of.Loaded.Add({this, [this](const std::string&, const AdInfo&) { Log += "loaded "; }});
        of.LoadFailed.Add({this, [this](const std::string&, const AdError&) { Log += "failed "; }});
        // Writes the placement instead of a fixed word, which proves that the name given to Show
        // arrives here.
        of.Displayed.Add({this, [this](const std::string&, const AdInfo& info) { Log += info.Placement + " "; }});
        of.RewardReceived.Add(
            {this, [this](const std::string&, const std::string&, int, const AdInfo&) { Log += "reward "; }});
        of.Hidden.Add({this, [this](const std::string&, const AdInfo&) { Log += "hidden "; }});
    }
    void TearDown() override {
        FrameLoop::Reset();
        Application::SetNetwork({});
    }
    static void Play(float seconds) {
        // Twenty steps of 0.05 make one second, so Play(0.1f) runs 2 frames.
        for (int i = 0; i < seconds * 20; ++i) FrameLoop::Step(0.05f);
    }
    // Needs an advertisement on screen, since the button is looked up and used directly. Frames
    // run between press and release and again after it, so that both are noticed.
    static void TapClose() {
        Vector3 place = UiTree::Find("Advertisement/closeButton")->Position();
        Pointers::Press(1, {place.x - 5, place.y - 5});
        Play(0.1f);
        Pointers::Release(1);
        Play(0.2f);
    }
};

// start ··· load ··· show ···········reward · close
TEST_F(AdsTest, ARewardedAdPaysOutAtItsEndAndThenCanBeClosed) {
    Ads.Start();
    EXPECT_EQ(Log, "") << "it answers late";
    Play(1);
    Ads.Load(AdFormat::Rewarded, "unit");
    Play(2);
    ASSERT_TRUE(Ads.IsReady(AdFormat::Rewarded, "unit"));
    Ads.Show(AdFormat::Rewarded, "unit", "Shop");
    Play(3);
    EXPECT_EQ(Log, "started loaded Shop ");
    TapClose();
    EXPECT_EQ(Log, "started loaded Shop ") << "not closed before its end";
    // The first tap came about 3 seconds after Show and did nothing. These 5 seconds bring the
    // reward, and only then does the second tap close the advertisement.
    Play(5);
    TapClose();
    EXPECT_EQ(Log, "started loaded Shop reward hidden ");
    EXPECT_EQ(UiTree::Find("Advertisement"), nullptr);
    // Showing uses up the loaded advertisement; the unit has to be loaded again.
    EXPECT_FALSE(Ads.IsReady(AdFormat::Rewarded, "unit"));
}

TEST_F(AdsTest, NothingLoadsWithoutANetwork) {
    // Overrides the network that the constructor switched on. Start is not called here, so
    // "failed" is the only word expected.
    Application::SetNetwork(false);
    Ads.Load(AdFormat::Rewarded, "unit");
    Play(2);
    EXPECT_EQ(Log, "failed ");
    EXPECT_FALSE(Ads.IsReady(AdFormat::Rewarded, "unit"));
}

}  // namespace desktop_services_test
