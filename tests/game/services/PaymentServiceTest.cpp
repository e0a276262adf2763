#include <gtest/gtest.h>

#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/IPriceService.h"
#include "game/metagame/money/IResourceFlowMediator.h"
#include "game/metagame/money/PaymentServices.h"
#include "game/metagame/services/IAdsService.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"

namespace {

using namespace game;

/// A purse with ad tokens and cash, and an ad that ends as the test decides.
struct Purse final : Implements<IPriceService, IContentService, IGameStateStorage, IResourceFlowMediator, IAdsService> {
    int Tokens = 0, Cash = 0, Records = 0, Shown = 0;
    char Ending = 'w';  // watched, closed, failed, not shown

    PayResponse TryPay(const IPrice& price) override {
        const IResource& wanted = *dynamic_cast<const ResourcePrice&>(price).Resources[0];
        int& owned = dynamic_cast<const game::Cash*>(&wanted) != nullptr ? Cash : Tokens;
        if (owned < wanted.Amount()) return {ResponseState::NotEnoughResource, wanted.Clone()};
        owned -= wanted.Amount();
        return {};
    }
    void ApplyContent(Game&, const std::vector<std::shared_ptr<IContent>>&, const ResourceTransactionData&) override {}
    void ApplyContent(Game&, const std::shared_ptr<IContent>& content, const ResourceTransactionData&) override {
        Tokens += dynamic_cast<const ResourceContent&>(*content).Resource->Amount();
    }
    std::shared_ptr<GameState> State = std::make_shared<GameState>();
    bool IsStateExists() override { return true; }
    const std::shared_ptr<GameState>& Get() override { return State; }
    void Save(std::shared_ptr<GameState>) override {}
    void Save() override {}
    void Discard() override {}
    void RecordPayment(const IPrice&, const ResourceTransactionData&) override { ++Records; }
    void RecordReceipt(const IContent&, const ResourceTransactionData&) override {}

    bool IsInitialized() const override { return true; }
    void Initialize(Delegate<void(bool)>) override {}
    bool IsAdShowing() const override { return false; }
    float ReadyToShowAdsTime() const override { return 0; }
    bool IsRewardedReady() const override { return true; }
    bool IsInterstitialReady() const override { return true; }
    void LoadInterstitial() override {}
    void LoadRewarded() override {}
    ShowAdResult ShowInterstitial(AdEvent, AdFailed, const InterstitialPlacementName&, bool) override {
        return ShowAdResult::NotReady;
    }
    ShowAdResult ShowRewarded(AdEvent onComplete, Delegate<void()> onClosed, AdFailed onFail,
                              const std::string&) override {
        ++Shown;
        if (Ending == 'w') onComplete("unit");
        if (Ending == 'w' || Ending == 'c') onClosed();
        if (Ending == 'f') onFail("unit", "no network");
        return Ending == 'n' ? ShowAdResult::NotReady : ShowAdResult::Success;
    }
};

TEST(PaymentServiceTest, EarnsMissingTokensAndPays) {
    struct Case {
        const char* Name;
        bool InCash;
        int Owned, Price;
        char Ending;
        bool IsPaid;
        int Left, Shown, Records;
    } cases[] = {
        {"paid from the purse", true, 5, 3, 'w', true, 2, 0, 1},
        {"cash is not earned", true, 1, 3, 'w', false, 1, 0, 0},
        {"a token earned and spent", false, 0, 1, 'w', true, 0, 1, 0},
        {"one token of two stays", false, 0, 2, 'w', false, 1, 1, 0},
        {"closed early", false, 0, 1, 'c', false, 0, 1, 0},
        {"failed", false, 0, 1, 'f', false, 0, 1, 0},
        {"never shown", false, 0, 1, 'n', false, 0, 1, 0},
    };
    for (const Case& test : cases) {
        Purse purse;
        purse.Ending = test.Ending;
        int& owned = test.InCash ? purse.Cash : purse.Tokens;
        owned = test.Owned;
        PaymentResourceEarnService resources(&purse, &purse, &purse);
        PaymentCurrencyEarnService currencies(&resources);
        PaymentService payments(&currencies, &purse, &purse);
        std::shared_ptr<IResource> amount;
        if (test.InCash) {
            amount = std::make_shared<Cash>(test.Price);
        } else {
            amount = std::make_shared<AdToken>(test.Price);
        }
        auto price = std::make_shared<ResourcePrice>(std::vector{amount});
        Task<PayResponse> paying = payments.TryPay(price, {"GetVehicle", {}});
        ASSERT_FALSE(paying.IsRunning()) << test.Name;
        EXPECT_EQ(paying.Result().ResponseState == ResponseState::Success, test.IsPaid) << test.Name;
        EXPECT_EQ(owned, test.Left) << test.Name;
        EXPECT_EQ(purse.Shown, test.Shown) << test.Name;
        EXPECT_EQ(purse.Records, test.Records) << test.Name;
    }
}

}  // namespace
