#include "game/metagame/shop/IOfferService.h"

#include "engine/storage/Preferences.h"
#include "game/metagame/core/ContentItem.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/services/IGameService.h"
#include "game/metagame/shop/DailyRewardProvider.h"
#include "game/metagame/shop/IChestModel.h"
#include "game/metagame/shop/IContentService.h"
#include "game/metagame/shop/IDailyRewardConfiguration.h"
#include "game/metagame/shop/IDailyRewardService.h"
#include "game/metagame/shop/IShopService.h"
#include "game/metagame/shop/NotConsumedContent.h"
#include "game/metagame/shop/OfferSet.h"
#include "tests/game/metagame/MetagameTest.h"

namespace game {
namespace {

struct OfferServiceTest : MetagameTest {
    OfferServiceTest()
        : MetagameTest(R"({
            "StartGameContentPackId": "start",
            "GameFeatures": {"CityCashLimit": 1000},
            "DailyRewardConfig": {"DailyReward": {"Content": {"$type": "ResourceContent", "Resource": {"$type": "Cash", "Amount": 70}}}},
            "DefaultUnitInventorySet": {"DefaultItems": {"Head": "cap", "Torso": "shirt"}},
            "CharacterSet": [{"Id": "ann", "DefaultSkin": "ann_1", "Levels": [{"Level": 0}, {"Level": 5}]}],
            "CharacterSkinSet": [{"Id": "ann_1", "CharacterId": "ann"}],
            "ContentPackSet": [
                {"Id": "start", "DropAll": true, "DropSet": [{"Rarity": "Common", "ContentDrop": [
                    {"Content": {"$type": "CharacterContent", "CharacterId": "ann", "Level": 1}},
                    {"Content": {"$type": "ResourceContent", "Resource": {"$type": "SafeCash", "Amount": 30}}}]}]},
                {"Id": "coins", "DropAll": true, "DropSet": [{"Rarity": "Rare", "ContentDrop": [
                    {"Content": {"$type": "ResourceContent", "Resource": {"$type": "HeroToken", "Amount": 5}}}]}]},
                {"Id": "mixed", "DropAll": true, "DropSet": [{"Rarity": "Rare", "ContentDrop": [
                    {"Content": {"$type": "CharacterRandomSkillContent"}},
                    {"Content": {"$type": "CharacterContent", "CharacterId": "ann", "Level": 1}}]}]},
                {"Id": "skill", "DropAll": true, "DropSet": [{"Rarity": "Rare", "ContentDrop": [
                    {"Content": {"$type": "CharacterRandomSkillContent"}}]}]},
                {"Id": "hat", "DropAll": true, "DropSet": [{"Rarity": "Rare", "ContentDrop": [
                    {"Content": {"$type": "CustomizationItemObtainedContent", "CustomizationItemId": "hat", "CustomizationItemType": "Head"}}]}]},
                {"Id": "two", "DropCountSet": [{"Count": 2, "Weight": 1}], "DropRaritySet": [{"Rarity": "Common", "Weight": 1}],
                 "DropSet": [{"Rarity": "Common", "ContentDrop": [
                    {"Weight": 1, "Content": {"$type": "HealContent", "HealValue": 5}},
                    {"Weight": 1, "Content": {"$type": "WeaponContent", "WeaponId": "Bat"}}]}]},
                {"Id": "nothing", "DropCountSet": [{"Count": 3, "Weight": 1}], "DropRaritySet": [{"Rarity": "Common", "Weight": 1}],
                 "DropSet": [{"Rarity": "Common", "ContentDrop": []}]}],
            "ChestSet": [{"Id": "good", "ContentPackId": "two"}, {"Id": "bad", "ContentPackId": "nothing"},
                         {"Id": "wardrobe", "ContentPackId": "hat"}],
            "OfferSet": [
                {"Id": "tokens", "IsConstant": true, "ContentPackId": "coins",
                 "Price": {"$type": "ResourcePrice", "Resources": [{"$type": "SafeCash", "Amount": 100}]}},
                {"Id": "surprise", "IsConstant": true, "ContentPackId": "skill",
                 "Price": {"$type": "ResourcePrice", "Resources": [{"$type": "SafeCash", "Amount": 100}]}},
                {"Id": "mixed", "IsConstant": true, "ContentPackId": "mixed",
                 "Price": {"$type": "ResourcePrice", "Resources": [{"$type": "SafeCash", "Amount": 100}]}},
                {"Id": "free", "IsConstant": true, "ContentPackId": "coins", "Price": {"$type": "FreePrice"}},
                {"Id": "special", "ContentPackId": "coins",
                 "Price": {"$type": "ResourcePrice", "Resources": [{"$type": "SafeCash", "Amount": 1}]}}],
            "ShopProductSet": [{"OfferId": "tokens", "IconId": "coin"}, {"OfferId": "surprise", "ContentPreviewId": "box"}]
        })") {}
    int SafeCash() { return Saved().Inventory.SafeCash.Amount(); }
};

TEST_F(OfferServiceTest, BuyingPaysGrantsAndIsRemembered) {
    auto& offers = Get<IOfferService>();
    const OfferId tokens("tokens");
    Saved().Inventory.SafeCash.SetAmount(250);
    EXPECT_EQ(dynamic_cast<ResourceContent&>(*offers.GetContent(tokens).at(0).Content).Resource->Amount(), 5);
    EXPECT_FALSE(offers.IsBought(tokens));
    offers.Buy(tokens);
    Clock.Pass(2 * 60);
    offers.Buy(tokens);
    EXPECT_EQ(Signals.Take(), (std::vector<std::string>(2, "Receipt ResourceContent BuyCashOffer")));
    EXPECT_EQ(SafeCash(), 50);
    Storage.Restart();
    EXPECT_EQ(Saved().Inventory.HeroTokens.Amount(), 10);
    EXPECT_TRUE(offers.IsBought(tokens));
    const OfferSetState::LogEntry& entry = *Saved().OfferSet.AcceptLog.Find(tokens);
    EXPECT_TRUE(entry.Count == 2 && entry.LastTimestamp == Clock.Now);

    EXPECT_FALSE(offers.CanBuy(tokens));
    EXPECT_EQ(Failure([&] { offers.Buy(tokens); }), "Can't pay provided price now");
    EXPECT_EQ(Failure([&] { offers.Buy(OfferId("free")); }), "Only price in resources can be provided");
    EXPECT_EQ(SafeCash(), 50);
}

TEST_F(OfferServiceTest, MoneyIsRefundedIfNothingIsGranted) {
    Saved().Inventory.SafeCash.SetAmount(250);
    EXPECT_EQ(Failure([&] { Get<IOfferService>().Buy(OfferId("surprise")); }),
              "Can't add random skill to character. No skills available.");
    EXPECT_EQ(SafeCash(), 250);
    EXPECT_FALSE(Get<IOfferService>().IsBought(OfferId("surprise")));

    Signals.HasBrokenListener = true;  // he gets the hero anyway
    Get<IOfferService>().Buy(OfferId("mixed"));
    EXPECT_EQ(SafeCash(), 150);
    EXPECT_EQ(Saved().CharacterSet.Characters.size(), 1u);
}

TEST_F(OfferServiceTest, ATimedOfferIsAvailableWhileItIsStored) {
    const OfferId special("special");
    OfferSet offers({Storage.Get(), &Saved().OfferSet}, &Get<IOfferConfiguration>(), &Clock);
    EXPECT_FALSE(Get<IOfferService>().CanBuy(special));
    EXPECT_EQ(Failure([&] { offers.Get(special); }), "Can't find offer with id special");
    auto state = std::make_shared<OfferState>();
    state->Id = special;
    Timer({state, &state->Timer}, &Clock).Start(TimeSpan::FromSeconds(3600));
    EXPECT_TRUE(offers.Add(Offer(state, &Get<IOfferConfiguration>(), &Clock)));
    EXPECT_FALSE(offers.Add(offers.Get(special)));
    EXPECT_FALSE(offers.Add(offers.Get(OfferId("tokens"))));
    EXPECT_TRUE(offers.Get(special).IsActive());
    Clock.Pass(1 * 60);
    EXPECT_TRUE(offers.Get(special).IsExpired() && offers.Get(OfferId("tokens")).IsActive());
}

TEST_F(OfferServiceTest, TheShopShowsItsProductsInOrder) {
    std::vector<ShopProduct> products = Get<IShopService>().GetProducts();
    ASSERT_EQ(products.size(), 2u);
    EXPECT_TRUE(products[0].OfferId() == OfferId("tokens") && products[0].IconId() == SpriteAssetId("coin"));
    EXPECT_EQ(products[1].ContentPreviewId(), SpriteAssetId("box"));
}

TEST_F(OfferServiceTest, AChestIsTakenOnceItCouldBeFilled) {
    auto& chests = Get<IChestModel>();
    const ChestId good("good"), bad("bad");
    game::Game game = Game();
    EXPECT_EQ(Failure([&] { chests.Open(game.Inventory(), good); }), "Can't open chest now");
    game.Inventory().AddChests(ChestSet(good, 1));
    game.Inventory().AddChests(ChestSet(bad, 1));
    EXPECT_EQ(Failure([&] { chests.Open(game.Inventory(), bad); }), "The collection is empty");
    EXPECT_TRUE(chests.CanOpen(game.Inventory(), bad));

    auto result = std::make_shared<ChestDropResult>(chests.Open(game.Inventory(), good));
    EXPECT_FALSE(chests.CanOpen(game.Inventory(), good));
    NotConsumedContent kept(std::make_shared<NotConsumedContentState>());
    kept.AddChestDropResult(result);
    kept.AddChestDropResult(std::make_shared<ChestDropResult>(good, std::vector<ChestDropItem>{}));
    ASSERT_EQ(result->DropItems().size(), 2u);
    const Guid first = result->DropItems()[0].Id, second = result->DropItems()[1].Id;
    EXPECT_EQ(kept.TakeChestDropItem(good, first).Id, first);
    EXPECT_FALSE(kept.CanTakeChestDropItem(good, first) || kept.CanTakeChestDropItem(bad, second));
    kept.TakeChestDropItem(good, second);
    EXPECT_EQ(kept.GetAllChestDropResults().size(), 1u);
    EXPECT_EQ(Failure([&] { kept.TakeChestDropItem(good, first); }),
              "Can't take chest drop item " + first.ToText() + " from chest good");
}

TEST_F(OfferServiceTest, AChestPaysForItemsAlreadyOwned) {
    auto& contents = Get<IContentService>();
    game::Game game = Game();
    const auto chests = std::make_shared<ResourceContent>(std::make_shared<ChestSet>(ChestId("wardrobe"), 3));
    contents.ApplyContent(game, chests, {"Test", ""});
    EXPECT_EQ(Saved().CustomizationInventorySet.ObtainedItemSet, std::vector{CustomizationItemId("hat")});
    EXPECT_EQ(SafeCash(), 1400);
    EXPECT_EQ(contents.TakeFoundInChests().size(), 3u);
}

TEST_F(OfferServiceTest, ANewGameHasItsPackAndItsClothes) {
    auto& games = Get<IGameService>();
    Storage.State = nullptr;
    EXPECT_EQ(Failure([&] { games.Get(); }), "The game is not created");
    games.CreateGame({"Player", "device", ApplicationStoreName::Google, "1.2"});
    EXPECT_EQ(Signals.Take(),
              (std::vector<std::string>{"CharacterObtainedSignal ann 1", "Receipt CharacterContent GameStart",
                                        "Receipt ResourceContent GameStart"}));
    Storage.Restart();
    EXPECT_EQ(games.Get().Inventory().SafeCash().Amount(), 30);
    EXPECT_TRUE(Saved().IsNewFeatureScreenShown && Saved().CreatedAt == Clock.Now && Saved().DeviceId == "device");
    EXPECT_EQ(Saved().CharacterSet.SelectedCharacter, CharacterId("ann"));
    EXPECT_EQ(Saved().CustomizationInventorySet.ObtainedItemSet.size(), 2u);
    EXPECT_EQ(*Saved().CustomizationInventorySet.EquippedItems.Items.Find(CustomizationItemType::Head),
              CustomizationItemId("cap"));
}

TEST_F(OfferServiceTest, AGameThatCannotBeFilledIsNotCreated) {
    auto& games = Get<IGameService>();
    Storage.State = nullptr;
    Config.Config.StartGameContentPackId = ContentPackId("skill");
    EXPECT_FALSE(Failure([&] { games.CreateGame({}); }).empty());
    EXPECT_FALSE(games.IsGameCreated());
}

// 18:00     midnight    claimed             due again
// ├── 6 h ───┤     5 h    ├───── 24 h ───────┤
TEST_F(OfferServiceTest, TheDailyRewardComesTheNextDayAndThenADayAfterTheLastOne) {
    auto& daily = Get<IDailyRewardService>();
    EXPECT_FALSE(daily.CanClaimDailyReward());
    Clock.Pass(18 * 60);
    daily.RefreshDailyRewardTimer();
    Clock.Pass(5.9 * 60);
    EXPECT_EQ(Failure([&] { daily.ClaimDailyReward(); }), "Can't claim daily reward now");
    EXPECT_EQ(Saved().Inventory.Cash.Amount(), 0);
    Clock.Pass(5.1 * 60);

    EXPECT_TRUE(daily.CanClaimDailyReward());
    daily.ClaimDailyReward();
    EXPECT_EQ(Signals.Take(), std::vector<std::string>{"Receipt ResourceContent DailyReward"});
    EXPECT_EQ(Failure([&] { daily.ClaimDailyReward(); }), "Can't claim daily reward now");
    EXPECT_EQ(Saved().Inventory.Cash.Amount(), 70);
    DailyRewardProvider afterRestart(&Get<IDailyRewardConfiguration>(), &Clock);
    EXPECT_FALSE(afterRestart.Get().CanClaimDailyReward());
    Clock.Pass(24 * 60);
    EXPECT_TRUE(afterRestart.Get().CanClaimDailyReward());
    Preferences::Remove("ENC-DailyReward");
}

}  // namespace
}  // namespace game
