#include "game/units/damage/DamageObject.h"

#include <gtest/gtest.h>

#include "engine/base/JsonReader.h"
#include "game/units/reactions/UnitReactionData.h"

namespace game {
namespace {

constexpr const char* s_blow = R"({
    "data": {"Attributes": ["Melee", "PullToSource"], "damage": 12},
    "effects": {"deathAnimationIndex": 3, "effect": {"tag": "sparks"}, "sound": {"Key": "blow"}},
    "collider": {"size": 1.5, "forwardOffset": 2, "heightOffset": 1},
    "reactions": {"Reactions": [{"$type": "StunnReactionData", "recoveryDuration": 2, "temporaryAttributes": ["Stunned"]}]}
})";

TEST(DamageObject, CopiesLeaveTheirTemplateAloneAndComeBackEmpty) {
    DamageObject blow;
    ReadJson(s_blow, "blow", blow);

    DamageObject* copy = DamageObject::Instantiate(&blow);
    EXPECT_EQ(copy->data.ToString(), "Melee PullToSource ");
    auto& stun = dynamic_cast<StunnReactionData&>(*copy->reactions.Reactions.at(0));
    EXPECT_EQ(stun.Name(), "Stunn");
    EXPECT_FALSE(HitReactionData(*copy).disableControlDistance);
    stun.recoveryDuration *= 0.5f;
    copy->data.Attributes.clear();
    copy->TemporaryData().Priority = 4;
    copy->Recycle();

    EXPECT_EQ(blow.data.Attributes.size(), 2u);
    EXPECT_EQ(static_cast<StunnReactionData&>(*blow.reactions.Reactions.at(0)).recoveryDuration, 2);

    DamageObject* empty = DamageObject::Instantiate();
    EXPECT_EQ(empty, copy);
    EXPECT_EQ(empty->data.damage, 0);
    EXPECT_EQ(empty->effects.deathAnimationIndex, -1);
    EXPECT_EQ(empty->effects.effect.tag, "hitEffect");
    EXPECT_EQ(empty->TemporaryData().Priority, 0);
    EXPECT_TRUE(empty->reactions.Reactions.empty());
    empty->Recycle();
}

TEST(DamageObject, AnObjectRecycledTwiceHasOneNewOwner) {
    DamageObject::Warmup(1);
    DamageObject* damage = DamageObject::Instantiate();
    damage->Recycle();
    damage->Recycle();
    DamageObject* first = DamageObject::Instantiate();
    DamageObject* second = DamageObject::Instantiate();
    EXPECT_NE(first, second);
    EXPECT_EQ(DamageObject::Instantiations(), 2);
    first->Recycle();
    second->Recycle();
}

TEST(DamageObject, FindsItsVictimsInACubeOrInAnAuthoredBox) {
    DamageCollider cube{.size = 1.5f, .forwardOffset = 2, .heightOffset = 1};
    EXPECT_EQ(cube.GetSize(2), Vector3(3, 3, 3));
    EXPECT_EQ(cube.GetPosition(Vector3(0), 1, Vector3(0, 0, 1)), Vector3(0, 1, 2));
    cube.collider = Vector3(1, 2, 3);
    EXPECT_EQ(cube.GetSize(2), Vector3(1, 2, 3));
}

}  // namespace
}  // namespace game
