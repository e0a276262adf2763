#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <set>
#include <sstream>

#include "engine/base/JsonTree.h"

namespace {

using engine::JsonValue;
using Ids = std::set<std::string>;

JsonValue Load(const std::string& file) {
    std::ifstream in("content/" + file);
    std::stringstream text;
    text << in.rdbuf();
    return JsonValue::Parse(text.str(), file);
}
JsonValue Config(const std::string& name) { return Load("config/" + name + ".json"); }
std::vector<JsonValue> ItemsOf(const JsonValue& tree, std::string_view list = "Items") {
    return tree.Find(list)->Items;
}
std::string TextOf(const JsonValue& object, std::string_view name) {
    const JsonValue* value = object.Find(name);
    return value == nullptr ? "" : value->Text;
}
void ForEachObject(const JsonValue& tree, const std::function<void(const JsonValue&)>& tell) {
    if (tree.Is == JsonValue::Kind::Object) tell(tree);
    for (const JsonValue& item : tree.Items) ForEachObject(item, tell);
    for (const JsonValue& member : tree.Members) ForEachObject(member, tell);
}
Ids AllOf(const JsonValue& tree, std::string_view field) {
    Ids ids;
    ForEachObject(tree, [&](const JsonValue& object) {
        if (object.Find(field) != nullptr) ids.insert(TextOf(object, field));
    });
    return ids;
}
Ids IdsOf(const JsonValue& config) {
    Ids ids;
    for (const JsonValue& item : ItemsOf(config)) ids.insert(TextOf(item, "Id"));
    return ids;
}
const JsonValue& Entry(const JsonValue& config, const std::string& id) {
    for (const JsonValue& item : config.Find("Items")->Items) {
        if (TextOf(item, "Id") == id) return item;
    }
    throw std::runtime_error("there is no " + id);
}

/// Everything a player can get: as a reward, from a chest, from the shop.
struct Roads {
    const JsonValue Packs = Config("ContentPackSetConfig"), Chests = Config("ChestSetConfig"),
                    Offers = Config("OfferSetConfig");
    Ids Reached;  // "CharacterId Vera", "GadgetId grapple", …
    Ids ReachedPacks, ReachedChests, ReachedOffers;

    Roads() {
        for (const char* rewards : {"MissionChainsDatabase", "ChallengesConfigurations", "EncountersConfigurations",
                                    "OutpostConfigurations", "DistrictProgressionSetConfig", "DailyRewardConfig"}) {
            Take(Config(rewards));
        }
        TakePack("start");
        for (const char* shop : {"ShopProductSetConfig", "ShopConfig"}) {
            for (const std::string& offer : AllOf(Config(shop), "OfferId")) {
                ReachedOffers.insert(offer);
                TakePack(TextOf(Entry(Offers, offer), "ContentPackId"));
            }
        }
    }
    void TakePack(const std::string& pack) {
        if (ReachedPacks.insert(pack).second) Take(Entry(Packs, pack));
    }
    void Take(const JsonValue& tree) {
        ForEachObject(tree, [&](const JsonValue& object) {
            for (const JsonValue& member : object.Members) {
                if (!member.Text.empty()) Reached.insert(member.Name + " " + member.Text);
            }
            const std::string chest = TextOf(object, "ChestId");
            if (!chest.empty() && ReachedChests.insert(chest).second) {
                TakePack(TextOf(Entry(Chests, chest), "ContentPackId"));
            }
        });
    }
    bool Has(const std::string& field, const std::string& id) const { return Reached.contains(field + " " + id); }
};

// If someone adds a hero, a garment or a car and forgets how players can get it, this lists it.
TEST(RoadsTest, EverythingAuthoredCanBeObtainedAndUsed) {
    const Roads roads;
    Ids lost;
    auto check = [&](const char* kind, const std::string& id, bool isReached) {
        if (!isReached) lost.insert(std::string(kind) + " " + id);
    };
    for (const std::string& id : IdsOf(Config("CharacterSetConfig"))) {
        check("hero", id, roads.Has("CharacterId", id));
    }
    for (const JsonValue& skin : ItemsOf(Config("CharacterSkinSetConfig"))) {  // the shop sells all of them
        check("skin", TextOf(skin, "Id"), skin.Find("Price") && roads.Has("CharacterId", TextOf(skin, "CharacterId")));
    }
    for (const std::string& id : IdsOf(Config("GadgetSetConfig"))) {
        check("gadget", id, roads.Has("GadgetId", id));
    }

    const JsonValue moves = Load("units/skills/LearntSkills.json");
    std::string used;
    for (const std::string& hero : IdsOf(Config("CharacterSetConfig"))) {
        used += Load("units/skills/" + hero + "Skills.json").Source;
    }
    for (const char* set : {"CharacterSkillSetConfig", "GadgetSkillSetConfig"}) {
        for (const JsonValue& skill : ItemsOf(Config(set))) {
            const std::string id = TextOf(skill, "Id");
            bool isUsed = false;
            for (const JsonValue& move : moves.Find("DecodedSkills")->Items) {
                if (TextOf(move, "Id") != id) continue;
                const auto& levels = move.Find("SkillLevels")->Items;
                isUsed = levels.size() + 1 == skill.Find("Levels")->Items.size();  // level 0: not learnt
                for (std::size_t i = 0; i < levels.size(); ++i) {
                    const std::string& name = levels[i].Find("activeSkills")->Items.at(0).Text;
                    isUsed &= used.find('"' + name + '"') != std::string::npos;
                    isUsed &= i == 0 || levels[i].Source != levels[i - 1].Source;  // each level is worth its price
                }
            }
            check("skill", id, isUsed);
        }
    }

    std::string shelves;  // the shop's shelves for clothes: "Hair, Head, LowerPartFace, …"
    for (const std::string& places : AllOf(Config("ShopConfig"), "MeshTypes")) shelves += places + ", ";
    for (const JsonValue& garment : ItemsOf(Config("UnitInventorySetConfig"), "InventoryItems")) {
        check("shelf for", TextOf(garment, "Id"), shelves.find(TextOf(garment, "Type") + ", ") != std::string::npos);
    }
    for (const JsonValue& garment : ItemsOf(Config("UnitInventoryViewSetConfig"))) {
        const std::string id = TextOf(garment, "Id");
        const bool isSold = TextOf(*garment.Find("AvailabilityCondition"), "$type") == "AvailableByDefaultCondition";
        check("garment", id, isSold || roads.Has("CustomizationItemId", id));
    }
    const Ids soldWeapons = AllOf(Config("ShopConfig"), "WeaponId");
    Ids lentWeapons;
    for (const auto& file : std::filesystem::recursive_directory_iterator("content/missions")) {
        if (!file.is_regular_file()) continue;
        lentWeapons.merge(AllOf(Load(std::filesystem::relative(file.path(), "content").string()), "WeaponId"));
    }
    lentWeapons.merge(AllOf(Load("scenes/Yard.json"), "WeaponId"));
    for (const std::string& id : AllOf(Config("WeaponsDatabase"), "Weapon")) {
        check("weapon", id, soldWeapons.contains(id) || roads.Has("WeaponId", id) || lentWeapons.contains(id));
    }
    Ids cars;  // cars in the city that cost something
    for (const JsonValue& car : ItemsOf(Load("city/City.json"), "Cars")) {
        if (car.Find("Price") == nullptr) continue;
        for (const char* folder : {"templates/cars/", "templates/vehicles/"}) {
            const std::string file = folder + TextOf(car, "Kind") + ".json";
            if (std::filesystem::exists("content/" + file)) cars.merge(AllOf(Load(file), "VehicleId"));
        }
    }
    for (const std::string& id : AllOf(roads.Packs, "VehicleId")) check("vehicle", id, cars.contains(id));

    auto all = [&](const char* kind, const JsonValue& config, const Ids& reached) {
        for (const JsonValue& item : config.Find("Items")->Items) {
            check(kind, TextOf(item, "Id"), reached.contains(TextOf(item, "Id")));
        }
    };
    all("pack", roads.Packs, roads.ReachedPacks);
    all("chest", roads.Chests, roads.ReachedChests);
    all("offer", roads.Offers, roads.ReachedOffers);
    EXPECT_EQ(lost, Ids{});
}

TEST(RoadsTest, ACarCostsTheSameInTheShopAndWhereverItIsParked) {
    std::map<std::string, Ids> prices;  // of each VehicleId
    for (const JsonValue& car : ItemsOf(Load("city/City.json"), "Cars")) {
        if (car.Find("Price") == nullptr) continue;
        const Ids ids = AllOf(Load("templates/vehicles/" + TextOf(car, "Kind") + ".json"), "VehicleId");
        prices[*ids.begin()].insert(TextOf(car, "Price"));
    }
    const JsonValue packs = Config("ContentPackSetConfig"), offers = Config("OfferSetConfig");
    for (const JsonValue& offer : ItemsOf(offers)) {
        for (const std::string& id : AllOf(Entry(packs, TextOf(offer, "ContentPackId")), "VehicleId")) {
            prices[id].merge(AllOf(*offer.Find("Price"), "Amount"));
        }
    }
    EXPECT_FALSE(prices.empty());
    for (const auto& [id, all] : prices) EXPECT_EQ(all.size(), 1u) << id;
}

}  // namespace
