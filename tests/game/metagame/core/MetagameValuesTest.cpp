// Resources, contents, prices, chest drops, merging for display, skill graphs.
#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "game/common/DAGraph.h"
#include "game/common/DCGraph.h"
#include "game/metagame/core/ChestDrop.h"
#include "game/metagame/core/ContentUtils.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/money/ContentConverter.h"
#include "game/metagame/money/PriceConverter.h"

namespace game {
namespace {

// Runs the call and gives back the text of the ArgumentError it throws, or an empty string if it
// finishes. Another kind of exception isn't caught here and fails the test. What the call returns
// is dropped, so a comparison can be passed in just to see it throw.
template <class Call> std::string Failure(Call call) {
    try {
        call();
        return "";
    } catch (const ArgumentError& error) {
        return error.what();
    }
}
// The values arrive as copies and go on to the constructor as lvalues. The result has the concrete
// type and converts to a shared pointer to a base where one is expected.
template <class Kind, class... Values> std::shared_ptr<Kind> New(Values... values) {
    return std::make_shared<Kind>(values...);
}
std::shared_ptr<ResourceContent> CashContent(int amount) { return New<ResourceContent>(New<Cash>(amount)); }

TEST(Resources, AddOnlyWhatMatches) {
    Cash five(5), three(3);
    EXPECT_EQ(Resource::Add(five, three)->ToString(), "Cash:8");
    // The difference isn't clamped at zero: 3 - 5 gives -2.
    EXPECT_EQ(Resource::Subtract(three, five)->Amount(), -2);
    // The member Add changes its own object and leaves the argument alone. A result of 8, not 11,
    // also shows that the static Add above didn't touch five.
    five.Add(three);
    EXPECT_TRUE(five == Cash(8) && five > three && three.Amount() == 3);
    // The true sum of 4'000'000'000 doesn't fit in an int, so the result stops at the largest int
    // instead of wrapping to a negative amount.
    EXPECT_EQ(Resource::Add(Cash(2'000'000'000), Cash(2'000'000'000))->Amount(), 2147483647);
    EXPECT_EQ(Failure([] { Resource::Add(Cash(5), SafeCash(5)); }), "Only matchable resources can be added.");
    CharacterShards vera(CharacterId("Vera"), 1), bruno(CharacterId("Bruno"), 1);
    // The key is part of the match. Shards of two characters have the same type and amount, yet
    // even == throws for them instead of returning false.
    EXPECT_EQ(Failure([&] { return vera == bruno; }), "Only matchable resources can be compared.");
    EXPECT_TRUE(vera.IsMatch(*vera.Clone()) && !vera.IsMatch(bruno));
    EXPECT_EQ(ChestSet(ChestId("gold"), 7).ToString(), "goldChestSet");
    // An object built without an id may exist, but cloning it throws. A missing id and an empty
    // one give different messages.
    EXPECT_EQ(Failure([] { CharacterParts().Clone(); }), "Argument 'characterId' can't be null.");
    EXPECT_EQ(Failure([] { ChestSet(ChestId(""), 1); }), "Argument 'chestId' can't be empty.");
}

TEST(Contents, MatchByWhatTheyGrant) {
    // Amounts play no part in the match, so 30 and 0 fit together as long as the weapon id is the
    // same.
    WeaponContent loaded(WeaponId("w"), 30);
    EXPECT_TRUE(loaded.IsMatch(WeaponContent(WeaponId("w"), 0)));
    EXPECT_FALSE(loaded.IsMatch(WeaponContent(WeaponId("v"), 30)));
    EXPECT_TRUE(CashContent(100)->IsMatch(*CashContent(5)));
    // For resources the kind inside decides: 100 and 5 of Cash match, while equal amounts of Cash
    // and SafeCash don't.
    EXPECT_FALSE(CashContent(100)->IsMatch(ResourceContent(New<SafeCash>(100))));
    EXPECT_TRUE(HealContent(1).IsMatch(HealContent(2)));
    // Equal ids and numbers aren't enough if the content types differ.
    EXPECT_FALSE(CharacterContent(CharacterId("a"), 1).IsMatch(TemporaryCharacterContent(CharacterId("a"), 1)));
    EXPECT_EQ(Failure([] { VehicleContent(VehicleId("")); }), "Argument 'vehicleID' can't be empty.");
}

TEST(Contents, ClonesShareNothing) {
    ContentItem item(CashContent(100), Rarity::Rare, true), clone = item.Clone();
    // The clone has to own its resource too. If it held the same Cash object, setting 1 here would
    // also change the original, which must still read 100. A cast to a reference throws on a wrong
    // type, so no null check is needed.
    dynamic_cast<Cash&>(*dynamic_cast<ResourceContent&>(*clone.Content).Resource).SetAmount(1);
    EXPECT_EQ(dynamic_cast<ResourceContent&>(*item.Content).ToString(), "Cash:100");
    EXPECT_TRUE(clone.Rarity == Rarity::Rare && clone.IsHide);
    GadgetContent gadget(GadgetId("g"));
    gadget.EquipImmediately = true;
    // The gadget's flag is set after construction and its clone starts without it. The
    // customization item below gets its flag through the constructor and its clone keeps it.
    EXPECT_FALSE(dynamic_cast<GadgetContent&>(*gadget.Clone()).EquipImmediately);
    CustomizationItemObtainedContent hat(CustomizationItemId("h"), CustomizationItemType::Head, true);
    EXPECT_TRUE(dynamic_cast<CustomizationItemObtainedContent&>(*hat.Clone()).IsEquipImmediately);
    EXPECT_EQ(Failure([] { WeaponContent().Clone(); }), "Argument 'weaponId' can't be null.");
}

TEST(Prices, TellTheirCash) {
    ResourcePrice price({New<HeroToken>(1), New<Cash>(40), New<Cash>(60)});
    // A price that lists 0 Cash still doesn't count as zero, unlike Zero() and FreePrice.
    EXPECT_TRUE(ResourcePrice::Zero()->IsZero() && FreePrice().IsZero() && !ResourcePrice({New<Cash>(0)}).IsZero());
    EXPECT_EQ(price.FindResource<SafeCash>(), nullptr);
    int amount = 5;
    EXPECT_TRUE(PriceConverter().TryToCash(&price, amount));
    // The first Cash entry is taken, not the sum of 40 and 60.
    EXPECT_EQ(amount, 40);
    EXPECT_FALSE(PriceConverter().TryToSafeCash(&price, amount));
    // A failed conversion overwrites the 40 left from the call before with 0, so the old amount
    // can't be mistaken for a result.
    EXPECT_EQ(amount, 0);
    EXPECT_TRUE(ContentConverter().TryToCash(CashContent(250).get(), amount));
    EXPECT_EQ(amount, 250);
    HealContent heal(5);
    // A null content is accepted and simply isn't cash.
    EXPECT_FALSE(ContentConverter().TryToCash(&heal, amount) || ContentConverter().TryToCash(nullptr, amount));
}

TEST(ChestDrop, IsTakenOnce) {
    Guid first = Guid::New(), second = Guid::New();
    ContentItem item(CashContent(1), Rarity::Common, true);
    // Both drops are built from the same item, so the Guid is what tells them apart.
    ChestDropResult result(ChestId("street"), {{first, item}, {second, item}});
    // An unknown id gives an empty optional and takes nothing, as does an id that was already
    // taken.
    EXPECT_FALSE(result.TakeDropItem(Guid::New()).has_value());
    EXPECT_EQ(result.TakeDropItem(first)->Id, first);
    EXPECT_FALSE(result.TakeDropItem(first).has_value());
    EXPECT_EQ(result.TakeAllDropItems().size(), 1u);
    EXPECT_TRUE(result.IsEmpty() && result.TakeAllDropItems().empty());
}

TEST(ContentUtils, MergesResources) {
    auto skin = New<CharacterSkinContent>(CharacterSkinId("s"));
    auto merged =
        ContentUtils::AppendItemsByContentType({{skin, Rarity::Rare, false},
                                                {CashContent(10), Rarity::Common, true},
                                                {New<ResourceContent>(New<HeroToken>(1)), Rarity::Epic, false},
                                                {CashContent(5), Rarity::Rare, false}});
    ASSERT_EQ(merged.size(), 3u);
    // Shared pointers are compared here, so the skin has to be the same object and not a clone.
    EXPECT_EQ(merged[0].Content, skin);
    EXPECT_EQ(dynamic_cast<ResourceContent&>(*merged[1].Content).ToString(), "HeroToken");
    // 10 + 5 are merged into one entry, which stands behind the HeroToken although the first Cash
    // came before it.
    EXPECT_EQ(dynamic_cast<ResourceContent&>(*merged[2].Content).ToString(), "Cash:15");
    // Rarity and the hidden flag come from the first Cash item, not from the later Rare and
    // visible one.
    EXPECT_TRUE(merged[2].Rarity == Rarity::Common && merged[2].IsHide);
    EXPECT_EQ(ContentUtils::GetResourceAmount<Cash>({CashContent(10), skin, CashContent(5)}), 15);
}

// One set of overrides serves the node interfaces of both graphs. Nodes are equal if their names
// are.
struct Skill : DAGraph<Skill>::INode, DCGraph<Skill>::INode {
    explicit Skill(std::string name) : Name(std::move(name)) {}
    bool Equals(const Skill& x) const override { return Name == x.Name; }
    // Equal names give equal hashes, as a hash lookup needs. Names that share a first letter
    // collide and are then told apart by Equals.
    int GetHashCodeForComparer() const override { return Name[0]; }
    std::string ToString() const override { return Name; }
    std::string Name;
};

//   a → b → d
//   a → c → d
TEST(DependencyGraphs, RefuseCyclesAndKnowTheirRoots) {
    auto a = New<Skill>("a"), b = New<Skill>("b"), c = New<Skill>("c"), d = New<Skill>("d");
    DAGraph<Skill> graph;
    // The repeated b becomes one edge. Neighbours aren't nodes until they are added themselves, so
    // the count is 1.
    graph.AddNode(a, {b, c, b});
    EXPECT_TRUE(graph.NodesCount() == 1 && !graph.ContainsNode(b));
    EXPECT_EQ(graph.GetRootNodes(), DAGraph<Skill>::Nodes{a});
    graph.AddNode(b, {d});
    graph.AddNode(c, {d});
    EXPECT_EQ(graph.GetIncomingNodes(d), (DAGraph<Skill>::Nodes{b, c}));
    // A new object with the same name finds the node, so lookup goes by Equals and not by address.
    EXPECT_EQ(graph.GetOutgoingNodes(New<Skill>("a")), (DAGraph<Skill>::Nodes{b, c}));
    // A path from a node to itself exists even for d, which was never added as a node.
    EXPECT_TRUE(graph.PathExists(a, d) && graph.PathExists(d, d) && !graph.PathExists(d, a));
    const char* cycle = "Adding this node with outgoing neighbors causes a cycle";
    // The edge d → a would close a → b → d → a. The refused calls leave nothing behind: RemoveNode
    // below still doesn't find d.
    EXPECT_EQ(Failure([&] { graph.AddNode(d, {a}); }), cycle);
    EXPECT_EQ(Failure([&] { graph.AddNode(d, {d}); }), cycle);
    EXPECT_EQ(Failure([&] { graph.AddNode(a, {}); }), "The provided node is already exists");
    EXPECT_EQ(Failure([&] { graph.RemoveNode(d); }), "Node does not exist");
    // Without a, nothing points to b and c any more, so both become roots.
    graph.RemoveNode(a);
    EXPECT_EQ(graph.GetRootNodes(), (DAGraph<Skill>::Nodes{b, c}));

    DCGraph<Skill> ring;
    // The same kind of loop that DAGraph refuses is allowed here, but adding a node twice still
    // isn't.
    ring.AddNode(a, {b});
    ring.AddNode(b, {a});
    EXPECT_TRUE(ring.PathExists(a, b) && ring.PathExists(b, a));
    EXPECT_EQ(Failure([&] { ring.AddNode(a, {}); }), "The provided node(a) is already exists");
}

}  // namespace
}  // namespace game
