#include "game/activities/revival/DeathPenalty.h"

#include <gtest/gtest.h>

#include "game/metagame/state/InventoryStates.h"

namespace game {
namespace {

struct Stock {
    int Clip, Spare;  // spare below 0: no record of it
    bool operator==(const Stock&) const = default;
};

TEST(DeathPenalty, LeavesHalfOfAllRoundsInTheClipFirst) {
    const struct {
        Stock Before, After;
    } cases[] = {
        {{10, 25}, {10, 7}}, {{30, 0}, {15, 0}}, {{5, -1}, {2, 0}},
        {{0, 3}, {0, 1}},    {{1, 0}, {-1, -1}}, {{0, 0}, {-1, -1}},
    };
    for (const auto& [before, after] : cases) {
        WeaponInventorySetState set;
        set.WeaponStateSet.push_back(std::make_shared<WeaponInventoryState>(WeaponId("Pistol"), before.Clip));
        if (before.Spare >= 0) {
            set.AmmoStateSet.push_back(std::make_shared<AmmoInventoryState>(AmmoId("Small"), before.Spare));
        }
        DeathPenalty::HalveAmmo(set, [](const WeaponId&) { return AmmoId("Small"); });
        const Stock left{set.WeaponStateSet.empty() ? -1 : set.WeaponStateSet[0]->AmmoInClip,
                         set.AmmoStateSet.empty() ? -1 : set.AmmoStateSet[0]->Amount};
        EXPECT_EQ(left, after) << before.Clip << " and " << before.Spare;
    }
}

TEST(DeathPenalty, WeaponsOfOneAmmunitionHalveItOneAfterTheOther) {
    WeaponInventorySetState set;
    for (const char* id : {"Pistol", "Revolver"}) {
        set.WeaponStateSet.push_back(std::make_shared<WeaponInventoryState>(WeaponId(id), 0));
    }
    set.AmmoStateSet.push_back(std::make_shared<AmmoInventoryState>(AmmoId("Small"), 40));
    DeathPenalty::HalveAmmo(set, [](const WeaponId&) { return AmmoId("Small"); });
    EXPECT_EQ(set.AmmoStateSet[0]->Amount, 10);
    EXPECT_EQ(set.WeaponStateSet.size(), 2u);
}

}  // namespace
}  // namespace game
