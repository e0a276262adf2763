#include <gtest/gtest.h>

#include <array>
#include <map>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/DateTime.h"
#include "engine/base/DeepCopy.h"
#include "engine/base/JsonMerge.h"
#include "engine/base/JsonReader.h"
#include "engine/base/JsonWriter.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Quaternion.h"
#include "engine/base/TextId.h"

namespace data_test {

using namespace engine;

struct ItemId : EntityId<ItemId> {
    using EntityId::EntityId;
};
enum class Rarity { None = 0, Common = 1, Rare = 4 };
DESCRIBE_ENUM(Rarity, None, Common, Rare)

struct IPrice {
    virtual ~IPrice() = default;
    virtual int Sum() const = 0;
};
struct Named {
    std::string Name;
    DESCRIBED(Named)
};
struct CashPrice : Named, IPrice {
    int Amount = 5;
    int Sum() const override { return Amount; }
    DESCRIBED(CashPrice)
};
struct Ware : Named {
    ItemId Id;
    Rarity Kind = Rarity::Common;
    float Weight = 0.5f;
    std::unique_ptr<IPrice> Price;
    std::vector<Ware> Parts;
    OrderedMap<Rarity, int> Chances;
    std::optional<std::string> Hint;
    Vector3 Size{1};
    Color Tint;
    const Ware* Next = nullptr;
    std::vector<const Ware*> Others;
    OrderedMap<const Ware*, int> Known;
    std::uint8_t Small = 0;
    bool IsHidden() const { return _isHidden; }

private:
    bool _isHidden = false;
    DESCRIBED(Ware)
};
struct Loop {
    int Value = 0;
    std::shared_ptr<Loop> Next;
    DESCRIBED(Loop)
};

DESCRIBE(Named, Name)
DESCRIBE_DERIVED(CashPrice, Named, Amount)
DESCRIBE_DERIVED(Ware, Named, Id, Kind, Weight, Price, Parts, Chances, Hint, Size, Tint, Next, Others, Known, Small,
                 _isHidden)
DESCRIBE(Loop, Value, Next)

Ware Read(std::string_view text, JsonReferences* references = nullptr) {
    Ware item;
    ReadJson(text, "item.json", item, references);
    return item;
}

TEST(JsonTest, ReadsObjectsAndKeepsMissingMembers) {
    Ware item = Read(R"({
        "Id": "pistol", "Name": "Pistol \u00e9\ud83d\ude00", "Kind": "Common, Rare", "Hint": "",
        "Price": {"$type": "CashPrice", "Amount": 70, "Name": "p"},
        "Parts": [{"Small": 255}, {}], "Chances": {"Rare": 1, "Common": 2},
        "Size": [1, 2, 3], "Tint": "#ff000080", "IsHidden": true
    })");
    EXPECT_EQ(item.Id, ItemId("pistol"));
    EXPECT_EQ(item.Name, "Pistol \xC3\xA9\xF0\x9F\x98\x80");
    EXPECT_EQ(static_cast<int>(item.Kind), 5);
    EXPECT_EQ(item.Weight, 0.5f);
    EXPECT_EQ(item.Price->Sum(), 70);
    EXPECT_EQ(item.Parts.at(0).Small, 255);
    EXPECT_TRUE(item.Parts.at(1).Id.IsMissing());
    EXPECT_EQ(item.Chances.Items()[0].first, Rarity::Rare);  // as authored
    EXPECT_EQ(item.Hint, "");
    EXPECT_EQ(item.Size, Vector3(1, 2, 3));
    EXPECT_NEAR(item.Tint.A, 0.5f, 0.01f);
    EXPECT_TRUE(item.IsHidden());
}

TEST(JsonTest, AMistakeNamesFileLineAndField) {
    struct Case {
        const char *Text, *Message;
    };
    for (const Case& c : {
             Case{"{\n\"Wieght\": 1}", "item.json:2: Wieght: Ware has no member \"Wieght\""},
             {"{\"Parts\": [{}, {\"Small\": 256}]}",
              "item.json:1: Parts[1].Small: 256 does not fit into unsigned char"},
             {"{\"Small\": 1.5}", "item.json:1: Small: 1.5 is not a whole number"},
             {"{\"Kind\": \"Epic\"}", "item.json:1: Kind: Rarity has no value \"Epic\""},
             {"{\"Price\": {\"$type\": \"Ware\"}}", "item.json:1: Price.$type: \"Ware\" is not of type IPrice"},
             {"{\"Price\": {}}",
              "item.json:1: Price: IPrice is abstract: the object starts with \"$type\" and the name of its class"},
             {"{\"Next\": \"gone\"}", "item.json:1: Next: there is no Ware \"gone\""},
             {"{\"Next\": \"\"}", "item.json:1: Next: the name of a Ware is expected; none is written null"},
             {"{\"Others\": [null]}", "item.json:1: Others[0]: a list has no empty places: name the Ware"},
             {"{\"Size\": [1, 2]}", "item.json:1: Size: 3 numbers are expected, not 2"},
             {"{\"Name\": \"a", "item.json:1: Name: a text has no closing quote"},
             {"{\"Name\": \"a\"} 1", "item.json:1: nothing more is expected"},
             {"{\"Small\": 1,}", "item.json:1: Small: a name in quotes is expected"},
             {"", "item.json:1: an object is expected"},
         }) {
        try {
            Read(c.Text);
            ADD_FAILURE() << c.Text;
        } catch (const JsonError& error) {
            EXPECT_STREQ(error.what(), c.Message);
        }
    }
    EXPECT_THROW(Read("{\"Parts\":" + std::string(100'000, '[')), JsonError);
}

TEST(JsonTest, AReferenceIsFoundByItsName) {
    struct Items : JsonReferences {
        Ware Known;
        void* Find(const Type& wanted, std::string_view text) override {
            return &wanted == &TypeOf<Ware>() && text == "known" ? &Known : nullptr;
        }
    } items;
    EXPECT_EQ(Read("{\"Next\": \"known\"}", &items).Next, &items.Known);
}

// A key names an asset whose own file is wrong: that file's message is passed on unchanged.
TEST(JsonTest, AMistakeInANamedAssetNamesThatAssetsFile) {
    struct : JsonReferences {
        void* Find(const Type&, std::string_view) override { throw JsonError("other.json:7: Small: it is wrong"); }
    } items;
    try {
        Read("{\"Known\": {\"other\": 1}}", &items);
        ADD_FAILURE();
    } catch (const JsonError& error) {
        EXPECT_STREQ(error.what(), "other.json:7: Small: it is wrong");
    }
}

TEST(JsonTest, ListEntriesAreChangedByName) {
    struct Case {
        const char *List, *Change, *Result;  // nullptr: an error
    };
    for (const Case& c : {
             Case{R"([{"Id":"a","X":1}])", R"({"a":{"X":2},"b":{"X":3}})", R"([{"Id":"a","X":2},{"X":3,"Id":"b"}])"},
             {R"([{"Id":"a","X":1}])", R"({"a":null,"b":{"X":2}})", R"([{"X":2,"Id":"b"}])"},  // empty in between
             {R"([{"Level":1}])", R"({"2":{"X":2}})", R"([{"Level":1},{"X":2,"Level":2}])"},
             {R"([{"Level":1}])", R"({"two":{"X":2}})", nullptr},
         }) {
        const auto merge = [&] {
            return MergeJson("{\"L\":" + std::string(c.List) + "}", "{\"L\":" + std::string(c.Change) + "}");
        };
        if (c.Result == nullptr) {
            EXPECT_THROW(merge(), JsonError);
        } else {
            EXPECT_EQ(merge(), "{\"L\":" + std::string(c.Result) + "}");
        }
    }
}

TEST(JsonTest, WrittenObjectsReadTheSame) {
    const char* text =
        R"({"Id":"a","Kind":"Rare","Weight":0.1,"Price":{"$type":"CashPrice","Amount":-3,"Name":""},"Parts":[],)"
        R"("Chances":{"Rare":1,"None":2},"Size":[1,2,3.5],"Tint":[1,1,1,1],"Others":[],"Known":{},"Small":7,"IsHidden":true,"Name":"q\"\n"})";
    EXPECT_EQ(WriteJson(Read(text)), text);
}

TEST(JsonTest, DatesAndSpans) {
    struct Case {
        const char *Text, *Written;
    };
    for (const Case& c : {Case{"2026-01-31T18:00:00Z", "2026-01-31T18:00:00Z"},
                          {"0001-01-01", "0001-01-01T00:00:00Z"},
                          {"2024-02-29T23:59:59.25", "2024-02-29T23:59:59.25Z"}}) {
        EXPECT_EQ(DateTime::FromText(c.Text).value().ToText(), c.Written);
    }
    EXPECT_EQ(DateTime::FromText("0001-01-01")->Ticks, 0);
    for (const char* wrong : {"2026-02-29", "2026-1-1", "2026-01-01T25:00:00", "soon", ""}) {
        EXPECT_FALSE(DateTime::FromText(wrong).has_value()) << wrong;
    }
    EXPECT_EQ(TimeSpan::FromText("1.02:30:00")->ToText(), "1.02:30:00");
    EXPECT_EQ(TimeSpan::FromText("-00:00:01.5")->TotalSeconds(), -1.5);
}

TEST(DeepCopyTest, CopiesOwnedObjectsAndKeepsTheirStructure) {
    Ware item = Read(R"({"Price": {"$type": "CashPrice", "Amount": 9}, "Parts": [{"Name": "x"}]})");
    item.Next = &item;
    Ware copy;
    DeepCopy(TypeOf<Ware>(), &item, &copy);
    EXPECT_NE(copy.Price, item.Price);
    EXPECT_EQ(copy.Price->Sum(), 9);
    EXPECT_EQ(copy.Parts.at(0).Name, "x");
    EXPECT_EQ(copy.Next, &item);

    // a -> b -> a
    Loop ring;
    ring.Next = std::make_shared<Loop>();
    ring.Next->Value = 2;
    ring.Next->Next = ring.Next;
    Loop same = DeepCopy(ring);
    EXPECT_NE(same.Next, ring.Next);
    EXPECT_EQ(same.Next->Next, same.Next);
    ring.Next->Next = same.Next->Next = nullptr;
}

TEST(TextIdTest, HasThreeStates) {
    ItemId missing, empty(""), some("a"), none = ItemId::WithoutValue();
    EXPECT_TRUE(missing.IsMissing());
    EXPECT_FALSE(none.IsMissing());
    EXPECT_EQ(missing, none);
    EXPECT_FALSE(empty == none);
    EXPECT_EQ(some, ItemId("a"));
    EXPECT_EQ(some.Value(), "a");
    EXPECT_EQ(std::hash<ItemId>{}(missing), std::hash<ItemId>{}(none));
}

TEST(QuaternionTest, EulerAnglesSurviveARoundTrip) {
    for (Vector3 degrees : {Vector3{10, 20, 30}, {350, 200, 5}, {0, 90, 0}}) {
        Vector3 back = ToEuler(FromEuler(degrees));
        for (int i = 0; i < 3; ++i) EXPECT_NEAR(back[i], degrees[i], 1e-3);
    }
    Vector3 ahead = LookRotation({0, 1, 0}) * Vector3{0, 0, 1};
    EXPECT_NEAR(ahead.y, 1, 1e-5);
}

}  // namespace data_test
