/*
 * Money is added, taken, paid and returned, and the tests compare the purse with the shown amounts
 * and the saved sums. The purse works on the stored inventory, so what a service does to the
 * player's money can be read through it. Prices are paid completely or not at all, and a separate
 * comparer puts them in order.
 */
#include <algorithm>

#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/money/ICashViewService.h"
#include "game/metagame/money/IPriceModel.h"
#include "game/metagame/money/IPriceService.h"
#include "game/metagame/money/IResourceModel.h"
#include "game/metagame/money/PriceComparerFactory.h"
#include "tests/game/metagame/MetagameTest.h"

namespace game {
namespace {

struct WalletTest : MetagameTest {
    WalletTest() : MetagameTest("{}") {}
    // Copies each resource into its own shared object of its concrete type, so one price can mix
    // kinds.
    template <class... Kinds> static ResourcePrice Price(Kinds... resources) {
        return ResourcePrice({std::make_shared<Kinds>(resources)...});
    }
    // Built over the address of the stored inventory and not over a copy, which is why a payment
    // made without naming a purse still shows up here.
    Inventory Purse{{Storage.Get(), &Storage.Get()->Inventory}};
    IResourceModel& Resources = Get<IResourceModel>();
    IPriceModel& Prices = Get<IPriceModel>();
};

TEST_F(WalletTest, KeepsTheShownMoneyAndTheSumsInStep) {
    ICashViewService& view = Get<ICashViewService>();
    Resources.AddResource(Purse, Cash(50));
    Resources.AddResource(Purse, SafeCash(70));
    Resources.TakeResource(Purse, Cash(20));
    Resources.TakeResource(Purse, SafeCash(30));
    EXPECT_EQ(view.Cash().Value(), 30);
    EXPECT_EQ(view.SafeCash().Value(), 40);
    // The sums follow Cash alone: 50 came in and 20 went out, while the 70 and 30 of SafeCash
    // aren't in them.
    EXPECT_EQ(Saved().InternalStats.CumulativeIncome, 50);
    EXPECT_EQ(Saved().InternalStats.CumulativeExpense, 20);
    // One more than the 30 left. The refusal must leave the shown amount as it was.
    EXPECT_EQ(Failure([&] { Resources.TakeResource(Purse, Cash(31)); }), "The resource can't be taken now");
    EXPECT_EQ(view.Cash().Value(), 30);
}

TEST_F(WalletTest, KnowsAllKindsAndTheirKeys) {
    const CharacterId vera("Vera"), iris("Iris");
    const std::shared_ptr<IResource> kinds[] = {
        std::make_shared<Cash>(3),
        std::make_shared<SafeCash>(3),
        std::make_shared<HeroToken>(3),
        std::make_shared<AdToken>(3),
        std::make_shared<InterstitialAdToken>(3),
        std::make_shared<CharacterShards>(vera, 3),
        std::make_shared<CharacterParts>(vera, 3),
        std::make_shared<ChestSet>(ChestId("street"), 3),
    };
    // Everything is added before anything is read, so two kinds sharing one place would show up as
    // a wrong amount.
    for (const auto& kind : kinds) Resources.AddResource(Purse, *kind);
    for (const auto& kind : kinds) {
        EXPECT_EQ(Resources.GetResourceAmount(Purse, *kind), 3) << kind->ToString();
        // Takes the full 3, after which the same request can't be met again.
        Resources.TakeResource(Purse, *kind);
        EXPECT_FALSE(Resources.CanTakeResource(Purse, *kind)) << kind->ToString();
    }
    EXPECT_FALSE(Resources.CanTakeResource(Purse, CharacterParts(iris, 1)));
    // Entries are counted, not parts: the one for Vera stays at zero, and merely asking about Iris
    // has added another.
    EXPECT_EQ(Purse.CharacterParts().size(), 2u);
}

TEST_F(WalletTest, PaysAllOfAPriceOrNothing) {
    Resources.AddResource(Purse, Cash(150));
    Resources.AddResource(Purse, HeroToken(1));
    // The Cash would be enough, but one HeroToken is missing. The response names the resource that
    // falls short.
    PayResponse response = Prices.TryPayPrice(Purse, Price(Cash(100), HeroToken(2)));
    EXPECT_EQ(response.ResponseState, ResponseState::NotEnoughResource);
    EXPECT_EQ(response.Resource->ToString(), "HeroToken");
    // Entries of the same kind are added up: either 100 fits into 150, but 200 doesn't.
    EXPECT_EQ(Failure([&] { Prices.PayPrice(Purse, Price(Cash(100), Cash(100))); }), "Can't pay provided price now");
    EXPECT_EQ(Purse.Cash().Amount(), 150);

    ResourcePrice price = Price(Cash(100), HeroToken(1));
    EXPECT_EQ(Get<IPriceService>().TryPay(price).ResponseState, ResponseState::Success);
    EXPECT_EQ(Purse.Cash().Amount(), 50);
    EXPECT_EQ(Purse.HeroTokens().Amount(), 0);
    Prices.ReturnPrice(Purse, price);
    EXPECT_EQ(Purse.Cash().Amount(), 150);
    // The sums must end as if the purchase had never happened: the 150 from the start and no
    // expense.
    EXPECT_EQ(Saved().InternalStats.CumulativeIncome, 150) << "what came back was never earned";
    EXPECT_EQ(Saved().InternalStats.CumulativeExpense, 0);

    EXPECT_EQ(Prices.TryPayPrice(Purse, FreePrice()).ResponseState, ResponseState::Success);
    // TryPayPrice accepts a free price, while PayPrice insists on one in resources.
    EXPECT_EQ(Failure([&] { Prices.PayPrice(Purse, FreePrice()); }), "Only price in resources can be provided");
}

TEST_F(WalletTest, SortsPricesByTheirCash) {
    // By cash these are 30, 10 and 5 + 15 = 20. SafeCash counts as cash here, and the nine tokens
    // don't.
    ResourcePrice a = Price(Cash(30)), b = Price(HeroToken(9), Cash(10)), c = Price(Cash(5), SafeCash(15));
    FreePrice free;
    std::vector<const IPrice*> prices{&a, &b, nullptr, &free, &c};
    auto sort = [&](SortOrder order) {
        PriceComparer compare = PriceComparerFactory::Create(order);
        // The comparer gives a negative, zero or positive number, and std::sort needs a plain
        // "comes before". Null prices reach the comparer too and rank below the free one.
        std::sort(prices.begin(), prices.end(), [&](auto* x, auto* y) { return compare(x, y) < 0; });
        return prices;
    };
    EXPECT_EQ(sort(SortOrder::Ascending), (std::vector<const IPrice*>{nullptr, &free, &b, &c, &a}));
    EXPECT_EQ(sort(SortOrder::Descending), (std::vector<const IPrice*>{&a, &c, &b, &free, nullptr}));
}

}  // namespace
}  // namespace game
