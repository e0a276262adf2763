#include <algorithm>

#include "engine/loop/Clock.h"
#include "engine/program/Application.h"
#include "game/mediators/utility/ContentViewModelFactories.h"
#include "game/mediators/utility/IPriceViewModelFactory.h"
#include "game/metagame/core/ContentItem.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/money/ICashViewDecorator.h"
#include "game/metagame/money/IPriceService.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/common/CommonViewModels.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"
#include "game/ui/popups/moveResource/MoveResourcePopupViewModel.h"
#include "game/ui/screens/battle/BattleScreenViewModel.h"
#include "game/ui/screens/shop/ShopViewModels.h"
#include "game/ui/services/IViewNavigationTrackingService.h"
#include "tests/engine/services/ScriptedServices.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

struct ShopTest : WholeGameTest {
    template <class T> static T& Get() { return *Query::Game().Resolve<T>(); }
    static std::string Place() { return Get<IViewNavigationTrackingService>().CurrentViewName(); }
    static std::shared_ptr<IContent> Of(std::shared_ptr<IResource> resource) {
        return std::make_shared<ResourceContent>(std::move(resource));
    }
};

TEST_F(ShopTest, TheGameIsPausedUntilTheShopIsLeft) {
    auto& navigator = Get<IUINavigator>();
    navigator.Show<BattleScreenViewModel>();
    Step(2);
    const std::string street = Place();
    auto* shop = navigator.Show<ShopScreenViewModel>();
    shop->TryShow().Execute(nullptr);  // once more
    Step(2);
    EXPECT_EQ(Clock::TimeScale(), 0);
    EXPECT_NE(Place(), street);
    navigator.Show<BattleScreenViewModel>();
    Step(2);
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_EQ(Place(), street);
}

TEST_F(ShopTest, TheGameCanEndWhileItIsOpen) {
    Get<IUINavigator>().Show<ShopScreenViewModel>();
    Step(2);
    FrameLoop::Reset();
    EXPECT_EQ(Clock::Frame(), 0);
}

TEST_F(ShopTest, APriceInAdsWaitsForAnAd) {
    auto& ads = UseScripted<ScriptedAds>();
    ads.HasStarted = true;
    PriceViewModel tag;
    auto show = [&tag](std::shared_ptr<IResource> resource) {
        return Get<IPriceViewModelFactory>().FillViewModel(tag, ResourcePrice{std::vector{std::move(resource)}});
    };
    Subscription shown = show(std::make_shared<Cash>(70));
    EXPECT_EQ(tag.Amount.Value(), 70);
    EXPECT_TRUE(tag.ShowAmountLabel.Value());
    EXPECT_FALSE(tag.ShowLoading.Value());

    shown = show(std::make_shared<AdToken>(1));
    EXPECT_FALSE(tag.ShowAmountLabel.Value());
    EXPECT_TRUE(tag.ShowLoading.Value());
    ads.Ready = {"rewarded"};
    Step(2);
    EXPECT_FALSE(tag.ShowLoading.Value());
    shown = {};
    ads.Ready.clear();
    Step(2);
    EXPECT_FALSE(tag.ShowLoading.Value()) << "nobody follows the price any more";
}

// +30 +50 → the save has 80 at once, the counter once they have flown there
TEST_F(ShopTest, CashIsCountedOnceItHasArrived) {
    auto& income = *Get<IWindowProvider>().ShowPopup<CashIncomeViewModel>();
    auto& counter = Get<ICashViewDecorator>().Cash();
    auto& save = *Get<IGameStateStorage>().Get();
    const int before = counter.Value();
    for (int amount : {30, 50}) {
        income.CashRewardAmount = amount;
        income.CollectReward.Execute();
        Step(20);
    }
    EXPECT_EQ(save.Inventory.Cash.Amount(), before + 80);
    EXPECT_EQ(counter.Value(), before);
    Step(60 * 6);
    EXPECT_EQ(counter.Value(), before + 80);
}

// Cash lost before it has flown to the counter is never counted.
TEST_F(ShopTest, LostCashNeverArrives) {
    auto& income = *Get<IWindowProvider>().ShowPopup<CashIncomeViewModel>();
    auto& counter = Get<ICashViewDecorator>().Cash();
    const int before = counter.Value();
    income.CashRewardAmount = 50;
    income.CollectReward.Execute();
    Step(20);
    const ResourcePrice loss{{std::make_shared<Cash>(30)}};
    EXPECT_EQ(Get<IPriceService>().TryPay(loss).ResponseState, ResponseState::Success);
    int most = 0;
    for (int i = 0; i < 60 * 6; ++i) {
        Step(1);
        most = std::max(most, counter.Value());
    }
    EXPECT_EQ(most, before + 20);
    EXPECT_EQ(counter.Value(), before + 20);
}

TEST_F(ShopTest, CardsAndLinesShowAmounts) {
    struct {
        std::shared_ptr<IContent> Content;
        bool ShowsAmount;
        const char* Line;  // in the list of a mission's rewards
    } cases[] = {
        {Of(std::make_shared<Cash>(250)), true, "+$250"},
        {std::make_shared<WeaponContent>(WeaponId("Pistol"), 20), false, "+1"},
        {Of(std::make_shared<AdToken>(1)), false, "+1"},
        {std::make_shared<GadgetContent>(GadgetId("grapple")), false, "New"},
        {std::make_shared<CharacterContent>(CharacterId("Bruno"), 1), false, "New friend"},
    };
    for (const auto& test : cases) {
        auto card =
            Get<IContentItemViewModelFactory>().CreateItemViewModel(ContentItem(test.Content, Rarity::Rare, false));
        EXPECT_EQ(card->ShowAmountLabel.Value(), test.ShowsAmount);
        EXPECT_EQ(card->ItemRarity.Value(), Rarity::Rare);
        auto line = Get<IRewardForMissionViewModelFactory>().Create(*test.Content);
        EXPECT_EQ(line->ResourceAmount.Value(), test.Line);
    }
}

}  // namespace
}  // namespace game
