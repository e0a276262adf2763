#include "engine/audio/AudioSource.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/program/Application.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "game/audio/music/MusicManager.h"
#include "game/common/time/TimeScaleService.h"
#include "game/metagame/configuration/AdConfiguration.h"
#include "game/metagame/configuration/AppLovinAdConfiguration.h"
#include "game/metagame/services/IAdCheats.h"
#include "game/metagame/services/IInternalStatsProvider.h"
#include "game/services/ads/AdsService.h"
#include "game/services/ads/AppLovinAdsProvider.h"
#include "game/services/remote/FirebaseAnalyticService.h"
#include "game/services/remote/FirebaseAppService.h"
#include "tests/engine/services/ScriptedServices.h"
#include "tests/game/metagame/MetagameTest.h"

namespace game {
namespace {

/// An ad network whose answers all come from the test.
struct AdsServiceTest : MetagameTest, Lifetime {
    struct Switches final : IAdCheats {
        bool IsAdDisabled() const override { return IsDisabled; }
        void SetIsAdDisabled(bool value) override { IsDisabled = value; }
        bool ShowThrottle() const override { return false; }
        void SetShowThrottle(bool) override {}
        bool IsDisabled = false;
    };

    AdsServiceTest()
        : MetagameTest(R"({"Ad": {"InterstitialDelaySeconds": 40, "DisableInterstitialPlacements": ["CloseMenu"],
                                  "AppLovinAd": {"InterstitialAdUnitId": "between", "RewardedAdUnitId": "gift"}}})") {
        Service.Initialize(nullptr);
        Network.HasStarted = true;
        Network.OnStarted()(true);
        Network.Ready = {"between", "gift"};
        Application::SetNetwork(true);
        Templates::Make("MusicManager");
    }
    ~AdsServiceTest() override {
        Application::SetNetwork(std::nullopt);
        FrameLoop::Reset();
    }

    static void Pass(int seconds) {
        for (int i = 0; i < seconds * 10; ++i) FrameLoop::Step(0.1f);
    }
    ShowAdResult ShowInterstitial(const InterstitialPlacementName& placement = InterstitialPlacementName::AfterLevel) {
        return Service.ShowInterstitial({this, [this](const std::string&) { Told += "over "; }}, Failed(), placement,
                                        false);
    }
    ShowAdResult ShowRewarded() {
        return Service.ShowRewarded({this, [this](const std::string&) { Told += "earned "; }},
                                    {this, [this] { Told += "over "; }}, Failed(), "Shop");
    }
    AdFailed Failed() {
        return {this, [this](const std::string&, const std::string& reason) { Told += reason + " "; }};
    }
    static bool IsMusicMuted() { return MusicManager::Instance().Object().GetInChildren<AudioSource>()->IsMuted; }
    /// d: displayed, e: reward earned, h: hidden, f: display failed, w: no answer for 11 seconds
    void Play(AdFormat format, std::string_view events) {
        const std::string unit = format == AdFormat::Rewarded ? "gift" : "between";
        AdNotifications& told = Network.Of(format);
        for (char event : events) {
            if (event == 'd') {
                told.Displayed(unit, {});
                EXPECT_TRUE(IsMusicMuted());
                EXPECT_EQ(engine::Clock::TimeScale(), 0);
            }
            if (event == 'e') told.RewardReceived(unit, "cash", 1, {});
            if (event == 'h') told.Hidden(unit, {});
            if (event == 'f') told.DisplayFailed(unit, {}, {});
            if (event == 'w') Pass(11);
        }
    }

    ScriptedAds& Network = UseScripted<ScriptedAds>();
    ScriptedHaptics& Vibration = UseScripted<ScriptedHaptics>();
    AdConfiguration Rules{&Config};
    AppLovinAdConfiguration Account{&Config};
    Switches Cheats;
    FirebaseAppService App;
    FirebaseAnalyticService Events{&App};
    AppLovinAdsProvider Provider{&Events, &Account, &Get<IGameFeaturesConfiguration>(), &Rules};
    TimeScaleService TimeScales;
    AdsService Service{&Provider, &Storage,   &Get<IInternalStatsProvider>(),
                       &Clock,    &Rules,     &Get<IGameFeaturesConfiguration>(),
                       &Cheats,   &TimeScales};
    std::string Told;
};

TEST_F(AdsServiceTest, AnInterstitialComesOnlyWhenItMay) {
    EXPECT_EQ(ShowInterstitial(InterstitialPlacementName::CloseMenu), ShowAdResult::Disabled);
    EXPECT_EQ(ShowInterstitial(), ShowAdResult::Success);
    EXPECT_EQ(ShowInterstitial(InterstitialPlacementName::CloseMenu), ShowAdResult::Disabled);
    EXPECT_EQ(ShowInterstitial(), ShowAdResult::AdPlayingAlready);
    Play(AdFormat::Interstitial, "dh");
    Pass(39);
    EXPECT_EQ(ShowInterstitial(), ShowAdResult::Throttled);
    Pass(2);
    Network.Ready.clear();
    EXPECT_EQ(ShowInterstitial(), ShowAdResult::NotReady);
    Application::SetNetwork(false);
    EXPECT_EQ(ShowInterstitial(), ShowAdResult::NoInternet);
    EXPECT_EQ(Told, "Disabled Disabled AdPlayingAlready over Throttled NotReady NoInternet ");
    EXPECT_EQ(Network.CountOf("Show Interstitial between AfterLevel"), 1);
}

TEST_F(AdsServiceTest, GameAndMusicResumeAfterEveryAd) {
    struct {
        const char *Events, *Told;
        int Rewards;
    } cases[] = {
        {"deh", "earned over ", 1},  {"dh", "over ", 0},        {"f", "DisplayFailed ", 0},
        {"df", "DisplayFailed ", 0}, {"w", "NotDisplayed ", 0}, {"dwh", "over ", 0},
    };
    auto& stats = Get<IInternalStatsProvider>();
    for (const auto& test : cases) {
        Told.clear();
        const int rewards = stats.RewardedAdWatchedCount();
        ASSERT_EQ(ShowRewarded(), ShowAdResult::Success) << test.Events;
        Play(AdFormat::Rewarded, test.Events);
        EXPECT_EQ(Told, test.Told) << test.Events;
        EXPECT_EQ(stats.RewardedAdWatchedCount() - rewards, test.Rewards) << test.Events;
        EXPECT_FALSE(Service.IsAdShowing()) << test.Events;
        EXPECT_FALSE(IsMusicMuted()) << test.Events;
        EXPECT_EQ(engine::Clock::TimeScale(), 1) << test.Events;
    }
}

TEST_F(AdsServiceTest, WithAdsOffTheRewardIsFree) {
    Cheats.IsDisabled = true;
    EXPECT_EQ(ShowRewarded(), ShowAdResult::Success);
    EXPECT_EQ(Told, "earned ");
    EXPECT_EQ(Get<IInternalStatsProvider>().AdWatchedCount(), 0);
}

TEST_F(AdsServiceTest, AFailedAdIsRequestedAgain) {
    Network.Ready.clear();
    Network.Calls.clear();
    Network.Of(AdFormat::Rewarded).LoadFailed("gift", {});
    Pass(2);
    EXPECT_EQ(Network.CountOf("Load Rewarded gift"), 0);
    Pass(2);
    EXPECT_EQ(Network.CountOf("Load Rewarded gift"), 1);
}

}  // namespace
}  // namespace game
