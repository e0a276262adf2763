#include <gtest/gtest.h>

#include <set>

#include "engine/base/Errors.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "game/mediators/InputPopupViewMediator.h"
#include "game/units/shooting/CollectableWeaponConfigs.h"
#include "game/units/shooting/WeaponsDatabase.h"
#include "game/units/shooting/weapon/TestWeapon.h"
#include "tests/game/ContentFiles.h"

namespace game {
namespace {

std::string Text(const std::string& file) {
    std::ifstream input("content/" + file);
    return {std::istreambuf_iterator<char>(input), {}};
}
/// The rest of the line after this text; "": nothing.
std::string After(const std::string& text, const std::string& before, std::size_t from = 0) {
    const std::size_t at = from == std::string::npos ? from : text.find(before, from);
    if (at == std::string::npos) return "";
    const std::size_t begin = at + before.size();
    return text.substr(begin, text.find('\n', begin) - begin);
}
/// The key of the sound in the clip that a person's animator plays for a shot.
std::string SoundOfShot(const TestWeapon& weapon) {
    const std::string controller = Text("animation/person.controller"), clips = Text("animation/people.clips");
    const std::string index = std::to_string(weapon.shootAnimation.parameterValue);
    const std::string clip = After(controller, "\n    " + index + " ", controller.find("\nplay Shoot "));
    return clip.empty() ? "" : After(clips, "\ncall PlaySFX 0 ", clips.find("\nclip " + clip + " "));
}

// Everything content/README.md requires for a new weapon.
TEST(WeaponContent, IsCompleteForEachWeapon) {
    const std::set<std::string> onlyLentByMissions{"DiscoLauncher"};
    struct Need {
        const char* What;
        const char* File;
        const char* Before;  // text before the weapon's id
        bool IsForSale;
    };
    const Need needs[] = {
        {"a crosshair", "config/CrosshairConfig.json", "", false},
        {"an icon", "ui/theme.json", "", true},
        {"a pickup", "config/WeaponPickups.json", "", true},
        {"use by people", "minds/WeaponUsage.json", "", true},
        {"a name in the shop and in rewards", "config/ContentToLocalizationIdConfig.json", "", true},
        {"a price for its ammunition", "config/GameConfig.json", "", true},
        {"a place in the shop", "config/ShopConfig.json", "", true},
        {"its picture", "config/AssetDatabase.json", "icons/offers/", true},
    };
    std::string missing;
    int owned = 1;  // the bare hands
    const auto& weapons = *Assets::Load<WeaponsDatabase>("WeaponsDatabase");
    for (const WeaponId& weapon : weapons.WeaponSet()) {
        const std::string id = weapon.Text();
        const bool isForSale = !onlyLentByMissions.contains(id);
        owned += isForSale ? 1 : 0;
        for (const Need& need : needs) {
            if (need.IsForSale && !isForSale) continue;
            if (!ContentFiles::Knows(ContentFiles::Read(need.File), need.Before + id))
                missing += id + " lacks " + need.What + ": " + need.File + "\n";
        }
        const std::string sound = SoundOfShot(*weapons.GetWeapon(weapon));
        if (sound.empty() || !ContentFiles::Knows(ContentFiles::Read("config/SoundsDatabase.json"), sound)) {
            missing += id + " makes no sound: animation/person.controller, people.clips, config/SoundsDatabase.json\n";
        }
        for (const std::string& file : ContentFiles::In("terms/metagame")) {
            if (!ContentFiles::Knows(ContentFiles::Read(file), "Weapons/" + id))
                missing += id + " has no name: " + file + "\n";
        }
        if (isForSale && !std::filesystem::exists("content/pictures/weapons/" + id + ".png")) {
            missing += id + " has no picture: run build/play/tool_pictures\n";
        }
    }
    EXPECT_EQ(missing, "");
    EXPECT_LE(owned, InputPopupViewMediator::SlotCount) << "who has them all finds no button for the last one";
}

TEST(CollectableWeaponConfigsTest, AWeaponListedTwiceIsAMistake) {
    CollectableWeaponConfigs configs;
    for (const char* id : {"Pistol", "Rifle", "Pistol"}) configs.Items.push_back({.WeaponId = WeaponId(id)});
    EXPECT_EQ(&configs.GetCollectableWeaponPrefab(WeaponId("Rifle")), &configs.Items[1]);
    EXPECT_THROW(configs.GetCollectableWeaponPrefab(WeaponId("Pistol")), InvalidOperationError);
}

}  // namespace
}  // namespace game
