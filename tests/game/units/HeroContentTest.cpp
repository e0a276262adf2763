/*
 * Checks that heroes, skins and skills in the configs have everything else they refer to: texts in
 * each language, assets, units and skill definitions. The test walks three configs and states what
 * each record needs; the checklist looks it up in the named file and notes what is lacking.
 * Nothing fails on the way, so one run reports all gaps together.
 */
#include <gtest/gtest.h>

#include <map>

#include "tests/game/ContentFiles.h"

namespace game {
namespace {

/// Checks whether the files contain everything needed. Each file is only read once.
struct Checklist {
    // The config must have an "Items" array; at() throws if the key is missing.
    static std::vector<Json> ItemsOf(const std::string& config) {
        return ContentFiles::Read("config/" + config + ".json").at("Items");
    }
    // Reads the file on first use and keeps it, as the same few files are searched for many
    // records. A gap becomes a line in Missing that names the file and the text.
    void Need(const std::string& what, const std::string& file, const std::string& text) {
        if (!_files.contains(file)) _files[file] = ContentFiles::Read(file);
        if (!ContentFiles::Knows(_files[file], text)) Missing += file + " lacks " + what + ": " + text + "\n";
    }
    void NeedName(const std::string& term) {
        // The term has to be in the file of each language, so a missing translation is reported
        // per language.
        for (const std::string& language : ContentFiles::In("terms/metagame")) Need("a text", language, term);
    }
    /// Requires every asset whose id the record contains.
    void NeedAssets(const Json& record) {
        // Iterating over an object gives its values, so this goes through records and arrays alike
        // and reaches ids at any depth.
        for (const Json& part : record) {
            if (part.is_structured()) NeedAssets(part);
            if (!part.is_string()) continue;
            const std::string id = part;
            for (const char* kind : {"icons/", "skins/"}) {
                // A string counts as an asset id by its prefix alone; other strings are passed
                // over.
                if (id.starts_with(kind)) Need("an asset", "config/AssetDatabase.json", id);
            }
        }
    }
    std::string Missing;

private:
    std::map<std::string, Json> _files;
};

// Everything content/README.md requires for a new hero.
TEST(HeroContent, IsCompleteForEachHero) {
    Checklist list;
    for (const Json& hero : Checklist::ItemsOf("CharacterSetConfig")) {
        const std::string id = hero["Id"];
        list.NeedAssets(hero);
        list.NeedName("Characters/" + id + "/Name");
        list.NeedName("Characters/" + id + "/Description");
        list.Need("the hero", "config/AllUnitsDatabase.json", id);
        list.Need("the hero's name", "config/UnitNamesConfig.json", id);
        list.Need("the hero's moves", "config/UnitsSkillsDictionary.json", id);
        list.Need("the hero's icon", "config/ResourcesViewSettings.json", id);
        // This proves that the hero's skin is listed; the skin's own assets and name are checked
        // in the loop over all skins below.
        list.Need("the hero's first skin", "config/CharacterSkinSetConfig.json", hero["DefaultSkin"]);
        for (const Json& skill : hero["DefaultSkills"]) {
            list.Need("a first skill", "config/CharacterSkillSetConfig.json", skill);
        }
    }
    for (const Json& skin : Checklist::ItemsOf("CharacterSkinSetConfig")) {
        list.NeedAssets(skin);
        list.NeedName("Skins/" + std::string(skin["Id"]));
        list.Need("the skin", "config/AllUnitsDatabase.json", skin["Id"]);
    }
    // Goes through all skills, including those that no hero starts with.
    for (const Json& skill : Checklist::ItemsOf("CharacterSkillSetConfig")) {
        list.NeedAssets(skill);
        list.NeedName(skill["LocalizedNameKey"]);
        list.NeedName(skill["LocalizedDescriptionKey"]);
        list.Need("what the skill does", "units/skills/LearntSkills.json", skill["Id"]);
    }
    // Comparing the text itself makes a failure print the whole list of gaps.
    EXPECT_EQ(list.Missing, "");
}

}  // namespace
}  // namespace game
