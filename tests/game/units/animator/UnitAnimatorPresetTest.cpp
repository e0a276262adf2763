/*
 * Checks the lengths of animations and the choice of idles. One preset is filled by hand to show
 * lookups with doubled names, empty packs and unknown indices; the shared preset is compared with
 * the controller that people use. Styles are checked for handing out their special idles in turn.
 */
#include "game/units/animator/UnitAnimatorPreset.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/animation/AnimatorController.h"
#include "game/units/animator/UnitAnimationsStyle.h"

namespace game {
namespace {

TEST(UnitAnimatorPresetTest, FindsTheFirstPackOfThatName) {
    UnitAnimatorPreset preset;
    preset.triggerDurations.triggerPacks = {{"Hit", {}},
                                            {"Hit", {{0, 1, 0.5f, ""}, {1, 2, 1, ""}}},
                                            {"Stun", {{0, 1, 1, ""}, {1, 1, 1, ""}, {2, 1, 1, ""}}}};
    EXPECT_EQ(preset.GetDuration("Hit", 1), 0);  // that pack is empty
    EXPECT_EQ(preset.GetDuration("Stun", 2), 1);
    EXPECT_EQ(preset.GetDurationAfterHit("Nothing", 0), 0);

    // These answers fit the second Hit pack, which has two entries: 1 exists, while 5 is replaced.
    // As the last entry is left out of the draw, only 0 remains.
    EXPECT_EQ(preset.GetValidIndex("Hit", 1), 1);
    EXPECT_EQ(preset.GetValidIndex("Hit", 5), 0);
    // Without a pack of that name the index comes back unchanged, even a negative one.
    EXPECT_EQ(preset.GetValidIndex("Nothing", -3), -3);
    std::set<int> drawn;
    // Sixty draws give both possible values ample chance to turn up.
    for (int i = 0; i < 60; ++i) drawn.insert(preset.GetValidIndex("Stun", -1));
    EXPECT_EQ(drawn, (std::set<int>{0, 1}));  // the last one is never a substitute
}

TEST(UnitAnimatorPresetTest, KnowsEveryAnimationOfPeople) {
    const UnitAnimatorPreset& preset = *UnitAnimatorPreset::Instance();
    int count = 0;
    for (const TriggerVariant& variant : AnimatorController::Get("person").Variants()) {
        ++count;
        float duration = preset.GetDuration(variant.Trigger, variant.Id);
        EXPECT_GT(duration, 0.1f) << variant.Trigger << variant.Id;
        EXPECT_LE(preset.GetDurationAfterHit(variant.Trigger, variant.Id), duration);
    }
    // Guards against an empty or shortened list, for which the loop would pass without checking
    // much.
    EXPECT_GT(count, 30);
    // For this attack the time left after the hit must be clearly shorter than the whole, not
    // merely no longer.
    EXPECT_LT(preset.GetDurationAfterHit("Attack", 0), preset.GetDuration("Attack", 0) * 0.7f);
}

TEST(UnitAnimationsStyleTest, SpecialIdlesTakeTurns) {
    UnitAnimationsStyle style(3, std::vector<int>{5, 6, 7}, 0, UnitAnimationStyleType::Relax);
    int first = style.SpecialIdle();
    // The turn may begin anywhere, so the order is checked from the first answer. If that is 6,
    // the next are 5 + 2 % 3 = 7, then 5 + 3 % 3 = 5.
    for (int i = 1; i < 7; ++i) EXPECT_EQ(style.SpecialIdle(), 5 + (first - 5 + i) % 3);
    EXPECT_TRUE(style.HasSpecialIdle());

    // Special idles that all equal the ordinary one count as none, and the ordinary one is
    // returned, as with an empty list.
    UnitAnimationsStyle same(3, std::vector<int>{3, 3}, 0, UnitAnimationStyleType::Relax);
    EXPECT_FALSE(same.HasSpecialIdle());
    EXPECT_EQ(same.SpecialIdle(), 3);
    EXPECT_EQ(UnitAnimationsStyle(4, std::vector<int>{}, 0, UnitAnimationStyleType::Relax).SpecialIdle(), 4);
}

}  // namespace
}  // namespace game
