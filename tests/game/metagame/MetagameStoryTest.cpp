/*
 * Runs the whole program inside a test, with its own preferences folder, a clock the test moves
 * and a listener in place of the analytics. Start opens the preferences, creates the root scope,
 * steps a second of frames and then fetches the container and subscribes; Stop takes this down
 * again, so calling both in turn is a restart on the same save. Signals and two kinds of analytics
 * events end up as short texts in Heard, which the tests compare and empty with TakeHeard.
 * Balances and saved parts are read through text queries.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/FrameLoop.h"
#include "engine/program/Application.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Preferences.h"
#include "game/common/signals/ISignalObservable.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/entities/MetagameSignals.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/CharacterSkin.h"
#include "game/metagame/heroes/ICharacterService.h"
#include "game/metagame/heroes/ICharacterSkinService.h"
#include "game/metagame/progress/IMissionChainProgressService.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"
#include "game/metagame/shop/IDailyRewardService.h"
#include "game/metagame/shop/IOfferService.h"
#include "game/metagame/skills/IGadgetService.h"
#include "game/services/statistics/IAnalyticsSender.h"
#include "game/start/RootLifetimeScope.h"

namespace game {
namespace {

// Set by the query below and replaced with every start. After a Stop it still points to the
// previous container until the next Start.
IObjectResolver* s_game = nullptr;
// A query handler is given the container of the running game, and this one keeps its address. That
// is how the test gets hold of a container it didn't create.
const Query s_findGame{"storyGame", "the container of the running game", [](IObjectResolver& game, std::string_view) {
                           s_game = &game;
                           return std::string("true");
                       }};

// Shared by the tests and not set back, so they may rely on differences in time but not on the
// date itself.
DateTime s_now = DateTime::FromDate(2026, 5, 1);

/// Two days of a player earning and spending, with the whole program and its authored configuration.
struct MetagameStoryTest : testing::Test, Lifetime, IAnalyticsSender {
    using Log = std::vector<std::string>;

    MetagameStoryTest() {
        std::filesystem::create_directories(Folder);
        Application::SetVersion("0.24.0", Application::Commit());  // or each start would update an old save
        DateTime::SetClock([] { return s_now; });
        Start();
    }
    ~MetagameStoryTest() override {
        // The game has to be down before the rest is taken away: it uses the clock, and the
        // preferences must be closed before their folder is deleted.
        Stop();
        EndLife();
        Application::SetVersion(_version, Application::Commit());
        DateTime::SetClock(nullptr);
        std::filesystem::remove_all(Folder);
    }
    void Start() {
        Preferences::Open((Folder / "preferences.json").string());
        SceneObject::Create("Game")->Add<RootLifetimeScope>();
        // Creating the scope isn't enough; the program gets 60 frames, one second, to come up
        // before it is asked for its container.
        for (int frame = 0; frame < 60; ++frame) FrameLoop::Step(1 / 60.0f);
        Query::Ask("storyGame");
        Analytics::SetSender(this);
        Hear<CharacterObtainedSignal, CharacterUpgradedSignal, CharacterSkinObtainedSignal, CharacterSkinSelectedSignal,
             GadgetObtainedSignal, GadgetEquippedSignal, WeaponObtainedSignal>();
    }
    static void Stop() {
        // Detached first, so nothing sent during shutdown ends up in Heard.
        Analytics::SetSender(nullptr);
        FrameLoop::Finish();
        FrameLoop::Reset();
        Preferences::Close();
    }
    template <class... Signals> void Hear() {
        (Get<ISignalObservable>().Subscribe<Signals>({this, &MetagameStoryTest::OnSignal<Signals>}), ...);
    }
    template <class Signal> void OnSignal(const Signal&) {
        std::string name = NameOf(KeyOf<Signal>());
        // Keeps what follows the last colon: "game::WeaponObtainedSignal" becomes
        // "WeaponObtainedSignal". Without a colon, rfind returns npos, npos + 1 wraps to 0 and the
        // whole name remains.
        Heard.push_back(name.substr(name.rfind(':') + 1));
    }
    void SendProductEvent(const std::string& eventName, EventData data) override {
        // Product events other than these two are dropped, so the expected logs needn't list them.
        // The amount must be stored as an int, otherwise std::get throws.
        if (eventName == "SafeCashFlow") {
            Heard.push_back("safe " + std::to_string(std::get<int>(data.Find("Amount")->Value)) + " " +
                            std::get<std::string>(data.Find("Source")->Value));
        } else if (eventName == "CityCashLimited") {
            Heard.push_back("burned " + std::to_string(std::get<int>(data.Find("Amount")->Value)));
        }
    }
    void SendAnalyticsServiceEvent(const std::string&, EventData, bool) override {}
    void SendControlGroup() override {}
    void Echo(const char*, const std::string&, const EventData&) const override {}
    int SessionPlaytime() const override { return 0; }
    std::string SelectedActivityId() const override { return ""; }
    int FreePlayEventActivationId() const override { return 0; }

    template <class T> static T& Get() { return *s_game->Resolve<T>(); }
    // Builds the resource from the remaining arguments, grants it through the real service and
    // saves. For example, Earn<CharacterParts>("CompleteMission", vera, 25) makes a
    // CharacterParts(vera, 25).
    template <class Kind, class... Args> static void Earn(const char* reason, Args... args) {
        game::Game game(Get<IGameStateStorage>().Get());
        Get<IContentService>().ApplyContent(game, std::make_shared<ResourceContent>(std::make_shared<Kind>(args...)),
                                            {reason, ""});
        Get<IGameStateStorage>().Save();
    }
    static std::string Wallet(const char* kind) { return Query::Ask(std::string("wallet.") + kind); }
    Log TakeHeard() { return std::exchange(Heard, {}); }

    // The process id keeps test runs at the same time out of each other's saves.
    std::filesystem::path Folder = std::filesystem::temp_directory_path() / ("story_" + std::to_string(getpid()));
    Log Heard;

private:
    // Initialized before the constructor body sets another version, so it holds the real one for
    // the destructor to put back.
    std::string _version = Application::Version();
};

TEST_F(MetagameStoryTest, TwoDaysOfAPlayer) {
    const CharacterId vera("Vera");
    EXPECT_EQ(Wallet("SafeCash"), "300");
    EXPECT_EQ(Get<ICharacterService>().GetSelected()->Id(), CharacterId("Player"));

    // The city pays up to its limit.
    Earn<Cash>("CashIncome", 9000);
    Earn<Cash>("CashIncome", 3000);
    // 9000 + 3000 is 2000 over the limit. The surplus is lost, and reported as burned.
    EXPECT_EQ(Wallet("Cash"), "10000");
    EXPECT_EQ(TakeHeard(), Log{"burned 2000"});

    // A new hero is bought, levelled up, dressed and selected.
    EXPECT_FALSE(Get<ICharacterService>().CanObtain(vera));
    Earn<CharacterParts>("CompleteMission", vera, 25);
    Earn<SafeCash>("CashIncome", 20000);
    Get<ICharacterService>().Obtain(vera);
    Get<ICharacterService>().LevelUp(vera);
    Get<ICharacterSkinService>().ObtainSkin(CharacterSkinId("vera_neon"));
    Get<ICharacterSkinService>().SelectSkin(CharacterSkinId("vera_neon"));
    Get<ICharacterService>().Select(vera);
    EXPECT_EQ(TakeHeard(), (Log{"safe 20000 CashIncome", "CharacterObtainedSignal", "CharacterUpgradedSignal",
                                "CharacterSkinObtainedSignal", "CharacterSkinSelectedSignal"}));
    // Of the 25 parts, 20 went into obtaining the hero and the first level.
    EXPECT_EQ(Query::Ask("wallet.CharacterParts"), "{\"Vera\":5}");

    // A gadget, a chest, an offer.
    game::Game game(Get<IGameStateStorage>().Get());
    Get<IContentService>().ApplyContent(game, std::make_shared<GadgetContent>(GadgetId("grapple")), {"Test", ""});
    Get<IGadgetService>().ForceEquipGadget(GadgetId("grapple"));
    EXPECT_EQ(TakeHeard(), (Log{"GadgetObtainedSignal", "GadgetEquippedSignal", "GadgetEquippedSignal"}));
    Earn<ChestSet>("CompleteOutpost", ChestId("street"), 1);
    EXPECT_GE(Get<IContentService>().TakeFoundInChests().size(), 2u) << "it is opened where it is given";
    TakeHeard();  // its contents don't matter
    Get<IOfferService>().Buy(OfferId("starter"));
    EXPECT_EQ(TakeHeard(), (Log{"WeaponObtainedSignal", "WeaponObtainedSignal"}));
    // Already opened when it was granted, so none is left in the wallet.
    EXPECT_EQ(Query::Ask("wallet.Chests"), "{\"street\":0}");

    // A mission fails, and succeeds at the second try.
    auto* missions = &Get<IMissionChainProgressService>();
    missions->AcceptMission(MissionChainId("Story"));
    missions->SpawnMission();
    missions->FailMission();
    // A failed mission can be spawned again without being accepted again, and the failure adds
    // nothing to the log.
    missions->SpawnMission();
    missions->CompleteStage();
    missions->CompleteMission({std::make_shared<ResourceContent>(std::make_shared<SafeCash>(500))});
    EXPECT_EQ(TakeHeard(), Log{"safe 500 CompleteMission"});

    // The next day after a restart.
    Get<IDailyRewardService>().RefreshDailyRewardTimer();
    // Both are kept as text, so the comparison after the restart covers the complete wallet and
    // all saved heroes.
    const std::string wallet = Query::Ask("wallet"), heroes = Query::Ask("save.CharacterSet");
    // From here on the service pointer and the Game above belong to the stopped program.
    // Everything below is resolved anew.
    Stop();
    // 25 hours, so that a full day has passed since the timer was refreshed.
    s_now = s_now + TimeSpan::FromSeconds(25 * 3600);
    Start();
    EXPECT_EQ(Query::Ask("wallet"), wallet);
    EXPECT_EQ(Query::Ask("save.CharacterSet"), heroes);
    EXPECT_EQ(Get<ICharacterService>().GetSelected()->CurrentSkin()->Id(), CharacterSkinId("vera_neon"));
    EXPECT_TRUE(Get<IOfferService>().IsBought(OfferId("starter")));
    EXPECT_EQ(Get<IMissionChainProgressService>().GetCompletedMissionAmount(), 1);
    Get<IDailyRewardService>().ClaimDailyReward();
    EXPECT_FALSE(Get<IDailyRewardService>().CanClaimDailyReward());
    // The log was last emptied before the restart, so this also shows that loading the save
    // repeats none of the earlier signals.
    EXPECT_EQ(TakeHeard(), Log{"safe 500 DailyReward"});
}

TEST_F(MetagameStoryTest, AClockThatWasAMonthAheadCostsOneDailyReward) {
    const auto startAfter = [this](int hours) {
        Stop();
        s_now = s_now + TimeSpan::FromSeconds(hours * 3600);
        Start();
    };
    Get<IDailyRewardService>().RefreshDailyRewardTimer();
    // The timer was set by a clock that now turns out to be 30 days ahead, so it lies in the
    // future.
    startAfter(-30 * 24);
    EXPECT_FALSE(Get<IDailyRewardService>().CanClaimDailyReward());
    startAfter(25);
    // 25 hours are enough. Had the old time been kept, the player would have to wait the whole
    // month.
    EXPECT_TRUE(Get<IDailyRewardService>().CanClaimDailyReward());
}

}  // namespace
}  // namespace game
