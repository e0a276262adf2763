#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "game/units/animator/weaponIK/ArmBonesProvider.h"
#include "game/units/animator/weaponIK/IKSolver.h"
#include "game/units/animator/weaponIK/WeaponIKAdjust.h"

namespace game {
namespace {

struct WeaponIKTest : testing::Test {
    void SetUp() override {
        SceneObject* skin = SceneObject::Create("skin", nullptr, false);
        animator = skin->Add<Animator>();
        animator->ControllerName = "person";
        arms = skin->Add<ArmBonesProvider>();
        skin->SetActive(true);
        FrameLoop::Step(0.02f);
    }
    void TearDown() override { FrameLoop::Reset(); }

    Animator* animator = nullptr;
    ArmBonesProvider* arms = nullptr;
};

TEST_F(WeaponIKTest, AHandReachesByItsWeightAndNeverStretchesWhole) {
    IKSolver solver(animator, LimbGoal::RightHand);
    ASSERT_TRUE(solver.IsValidBones());
    Transform& hand = *arms->rightHand();
    Vector3 shoulder = arms->rightUpperArm()->Position(), animated = hand.Position();
    Vector3 near = shoulder + Vector3(0.05f, -0.1f, 0.35f), far = shoulder + Vector3(0, 0, 3);

    solver.SetIKPosition(near);
    solver.AnimationToIK();
    EXPECT_LT(Distance(hand.Position(), animated), 1e-3f);  // without weight
    solver.SetIKWeight(1);
    solver.AnimationToIK();
    EXPECT_LT(Distance(hand.Position(), animated), 1e-3f);  // without offsets
    solver.SetIKPosition(near);
    EXPECT_LT(Distance(hand.Position(), near), 2e-3f);
    solver.SetIKPosition(far);
    EXPECT_NEAR(Distance(hand.Position(), shoulder), 0.55f * 0.999f, 1e-3f);
    EXPECT_LT(Angle(hand.Position() - shoulder, far - shoulder), 2);
    EXPECT_THROW(IKSolver(nullptr, LimbGoal::LeftFoot), ArgumentNullError);
}

//  o--==>      o
//  |        o--==>   x
TEST_F(WeaponIKTest, AnArmTurnsTheMuzzleTowardsItsTargetWithinTheLimits) {
    ArmAimAlign& align = *arms->GetAimAlign(false);
    SceneObject* muzzle = SceneObject::Create("muzzle", arms->rightHand());
    align.SmoothIKAlignmentPoint = false;
    align.Smooth = 50;
    align.MaxHorizontalAlignmentAngle = 20;
    align.MaxVerticalAlignmentAngle = 60;
    align.AlignToArmToPosition({0, 0, 9}, 1, true, true);  // no effect: it holds no weapon
    align.SetAimReference(&muzzle->GetTransform());
    muzzle->GetTransform().SetForward({0, 0, 1});
    Vector3 from = muzzle->GetTransform().Position();
    auto aimAt = [&](Vector3 target) {
        align.UpdateDefaultAlignment();
        align.AlignToArmToPosition(target, 1, false, true);
        float off = Angle(muzzle->GetTransform().Forward(), target - from);
        arms->rightHand()->SetLocalRotation({1, 0, 0, 0});
        muzzle->GetTransform().SetForward({0, 0, 1});
        return off;
    };
    EXPECT_LT(aimAt(from + Vector3(1, 0, 8)), 2);
    EXPECT_NEAR(aimAt(from + Vector3(8, 0, 0)), 70, 2);
}

TEST_F(WeaponIKTest, EveryPostureHasItsOffsets) {
    WeaponIKAdjustSettings settings;
    settings.AddIKAdjust(WeaponIKAdjustState::FallingAiming, true);
    EXPECT_FALSE(settings.HasAllDefaultStates());
    settings.AfterLoad();
    EXPECT_TRUE(settings.HasAllDefaultStates());
    EXPECT_EQ(settings.ikAdjustsLeft.size(), 3u);
    WeaponIKAdjustList list;
    list.weaponIKAdjusts = {nullptr, &settings};
    EXPECT_EQ(list.GetWeaponIK("Pistol"), &settings);
    EXPECT_EQ(list.GetWeaponIK("Rifle"), nullptr);
    EXPECT_EQ(list.IndexOfIK(&settings), 1);
}

}  // namespace
}  // namespace game
