/*
 * Checks that the attribute names used in the game's JSON files are defined. It walks the content
 * folder, gathers the strings found under a few known field names into one set, and looks each up
 * in the unit list and the damage list; being in either is enough. A field with a new name has to
 * be added to the set of fields, or its attributes go unchecked.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/scene/Assets.h"
#include "game/units/attributes/AttributeConditions.h"

namespace game {
namespace {

using Json = nlohmann::json;

// Takes a single name or nested arrays of names; objects are left to CollectAttributes.
void CollectNames(const Json& value, std::set<std::string>& names) {
    if (value.is_string()) names.insert(value.get<std::string>());
    if (value.is_array()) {
        for (const Json& item : value) CollectNames(item, names);
    }
}
void CollectAttributes(const Json& json, std::set<std::string>& names) {
    static const std::set<std::string> fields{"Attribute", "Attributes", "AddAttributes", "RemoveAttributes",
                                              "explodeDamageAttributes"};
    for (const auto& [key, value] : json.items()) {
        if (json.is_object() && fields.contains(key)) CollectNames(value, names);
        if (value.is_structured()) CollectAttributes(value, names);
    }
}

// A misspelt attribute isn't an error during the game: its condition just never changes.
TEST(AttributesContent, KnowsEveryAttributeThatIsAuthored) {
    std::set<std::string> used;
    // The path is relative, so the test must run from the folder that holds content.
    for (const auto& entry : std::filesystem::recursive_directory_iterator("content")) {
        if (entry.path().extension() != ".json") continue;
        std::ifstream input(entry.path());
        CollectAttributes(Json::parse(input), used);
    }
    // Guards against a walk that collects nothing, which would let the loop below pass.
    ASSERT_TRUE(used.contains("Melee"));
    const auto& units = Assets::Load<UnitAttributesList>("UnitAttributesList")->attributes;
    const auto& damages = Assets::Load<DamageAttributesList>("DamageAttributesList")->attributes;
    for (const std::string& name : used) {
        EXPECT_TRUE(std::ranges::count(units, name) + std::ranges::count(damages, name)) << name;
    }
}

}  // namespace
}  // namespace game
