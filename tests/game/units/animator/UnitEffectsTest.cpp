/*
 * Checks where a unit's effects appear and what happens when one can't be made. The fixture builds
 * a pool storage with one known effect, "spark", and a skin that takes its effects from it. Tests
 * change the shared preset, play the effect through the skin and look at the transform of the
 * element they get, or at the pool when they get none.
 */
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/base/Geometry.h"
#include "game/common/effects/EffectPoolableElement.h"
#include "game/common/effects/EffectPreset.h"
#include "game/common/effects/EffectsDictionaryStorage.h"
#include "game/common/pools/PooledElementDictionaryStorage.h"
#include "game/common/pools/PoolsStorage.h"
#include "game/units/animator/UnitAnimator.h"
#include "tests/game/common/PoolTest.h"

namespace game {
namespace {

struct UnitEffectsTest : PoolTest {
    UnitEffectsTest() {
        Effects.list.push_back({"spark", 0, 0, {Template<EffectPoolableElement>("Spark")}});
        // The storage is given the addresses of the lists above it. Declared after them, it is
        // also destroyed before them.
        Storage = std::make_unique<PoolsStorage>(&Effects, &Elements, &Detail, &Factory);
        SceneObject* skin = SceneObject::Create("skin", nullptr, false);
        skin->Add<Animator>()->ControllerName = "person";
        Skin = skin->Add<UnitAnimator>();
        Skin->Construct(Storage.get(), nullptr, nullptr, nullptr);
        // Away from the origin and turned to face +X, so that an effect which ignores the skin's
        // place or direction is noticed.
        skin->GetTransform().SetPose({3, 0, 0}, AngleAxis(90, {0, 1, 0}));
        skin->SetActive(true);
        Frames(2, 0.02f);
        Preset.Effect.tag = "spark";
        Preset.Lifetime = -1;
        Preset.Bone = HumanBone::Head;
    }
    EffectsDictionaryStorage Effects;
    PooledElementDictionaryStorage Elements;
    std::unique_ptr<PoolsStorage> Storage;
    UnitAnimator* Skin = nullptr;
    EffectPreset Preset;
};

TEST_F(UnitEffectsTest, AnEffectIsPlacedByItsPreset) {
    Transform* head = Skin->GetBone(HumanBone::Head);
    Preset.Offset = {0, 1, 0};
    EffectPoolableElement* loose = Skin->CreateAndPlayEffect(Preset);
    ASSERT_NE(loose, nullptr);
    // Without attachment the element has no parent: it takes the head's position plus the offset,
    // and faces the way the skin does.
    EXPECT_EQ(loose->GetTransform().Parent(), nullptr);
    EXPECT_LT(Distance(loose->GetTransform().Position(), head->Position() + Vector3(0, 1, 0)), 1e-4f);
    EXPECT_LT(Angle(loose->GetTransform().Forward(), {1, 0, 0}), 0.1f);

    // Now the element hangs on the bone and takes its direction from it. Turning 90 degrees about
    // Y brings its forward to the head's right.
    Preset.AttachToBoneRotation = Preset.boneRotation = Preset.UseLocalParameters = Preset.setScale = true;
    Preset.Offset = Vector3{0};
    Preset.Scale = Vector3{2};
    Preset.Rotation = {0, 90, 0};
    EffectPoolableElement* held = Skin->CreateAndPlayEffect(Preset);
    EXPECT_EQ(held->GetTransform().Parent(), head);
    EXPECT_LT(Distance(held->GetTransform().Position(), head->Position()), 1e-4f);
    EXPECT_LT(Angle(held->GetTransform().Forward(), head->Right()), 0.1f);
    EXPECT_EQ(held->GetTransform().LocalScale(), Vector3{2});
}

TEST_F(UnitEffectsTest, OnTheGroundALittleAboveIt) {
    // The named bone goes before the Head still set in the preset. The root is at ground level, so
    // the 0.04 is lift added on top.
    Preset.NonHumanoidBone = "Root";
    EXPECT_NEAR(Skin->CreateAndPlayEffect(Preset)->GetTransform().Position().y, 0.04f, 1e-4f);
}

TEST_F(UnitEffectsTest, WithoutItsBoneNoElementLeavesThePool) {
    Preset.NonHumanoidBone = "Tail";
    EXPECT_EQ(Skin->CreateAndPlayEffect(Preset), nullptr);
    // A null result alone would not show whether an element had been taken and lost; no active one
    // may remain.
    EXPECT_TRUE(Storage->GetActiveElements<EffectPoolableElement>("spark").empty());
    // With the bone name cleared, the unknown tag is the only reason left for the null below.
    Preset.NonHumanoidBone.clear();
    Preset.Effect.tag = "unknown";
    EXPECT_EQ(Skin->CreateAndPlayEffect(Preset), nullptr);
}

}  // namespace
}  // namespace game
