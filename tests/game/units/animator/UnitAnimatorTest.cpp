/*
 * Checks the unit's animator from outside: calls go to UnitAnimator, and the results are read from
 * the Animator beside it or from the position of the body. The fixture puts both on one skin with
 * a ragdoll and runs a few frames, so that the states are in place before a test starts. Since
 * triggers take effect as frames pass, tests step the loop before asking for the state. The last
 * tests look at complete skins and at the weapon slot.
 */
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "game/units/animator/UnitAnimator.h"
#include "game/units/animator/UnitAnimatorPreset.h"
#include "game/units/animator/UnitAnimatorUtility.h"
#include "game/units/ragdoll/Ragdoll.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {
namespace {

struct UnitAnimatorTest : testing::Test {
    void SetUp() override {
        // Inactive until all components are there and the controller is named, so that they start
        // together.
        object = SceneObject::Create("skin", nullptr, false);
        unitAnimator = object->Add<UnitAnimator>();
        animator = object->Add<Animator>();
        animator->ControllerName = "person";
        object->Add<Ragdoll>();
        object->SetActive(true);
        Step(0.04f);
    }
    void TearDown() override { FrameLoop::Reset(); }
    static void Step(float seconds) {
        // Runs whole frames of 0.02 s, so 0.04 gives two of them.
        for (float time = 0; time < seconds; time += 0.02f) FrameLoop::Step(0.02f);
    }
    // Looks at the full-body layer only; what other layers play makes no difference.
    bool IsIn(const char* state) const {
        return animator->State(UnitAnimatorUtility::FullBodyLayer).Name == NameHash(state);
    }

    SceneObject* object = nullptr;
    UnitAnimator* unitAnimator = nullptr;
    Animator* animator = nullptr;
};

TEST_F(UnitAnimatorTest, TriggersReturnTheirLengthAndPickTheirVariant) {
    float length = unitAnimator->SetTrigger("Attack", 2);
    Step(0.04f);
    EXPECT_TRUE(IsIn("Attack2"));
    EXPECT_NEAR(length, animator->State(UnitAnimatorUtility::FullBodyLayer).Length, 1e-3f);
    unitAnimator->TakeHit(1);
    Step(0.04f);
    EXPECT_TRUE(IsIn("Hit1"));
    // A length of zero tells the caller that there is nothing to wait for, yet the number is still
    // written to the animator, as the next check shows.
    EXPECT_EQ(unitAnimator->TakeHit(9), 0);  // the preset doesn't have this hit
    EXPECT_EQ(animator->GetInt(NameHash("HitId")), 9);
    // Without a number the call finds a hit of its own that the preset knows.
    EXPECT_GT(unitAnimator->TakeHit(), 0);
}

TEST_F(UnitAnimatorTest, SmallChangesOfSpeedAreNotWrittenAndTurningSharesTheSide) {
    int speed = NameHash("MovementSpeed");
    // A change of 0.005 is too small to reach the animator, while 0.02 from the same start gets
    // through.
    unitAnimator->SetMovementSpeed(0.005f);
    EXPECT_EQ(animator->GetFloat(speed), 0);
    unitAnimator->SetMovementSpeed(0.02f);
    EXPECT_EQ(animator->GetFloat(speed), 0.02f);
    unitAnimator->SetMovementDirection({0.2f, 0.7f});
    unitAnimator->SetTurnSpeed(0.5f);
    // Turning replaced the sideways 0.2 by 0.5 and left the forward 0.7 alone, because both write
    // the same side parameter. The later call wins.
    EXPECT_EQ(unitAnimator->MovementDirection(), Vector2(0.5f, 0.7f));
    EXPECT_EQ(animator->GetFloat(UnitAnimatorUtility::MoveSideHash), 0.5f);
}

// Upsets as much as possible (style, ground, death, ragdoll), then resets the skin and switches it
// off and on, as when it is handed out again. Whatever is left over would show up on the next
// wearer.
TEST_F(UnitAnimatorTest, AReturnedSkinIsLikeANewOne) {
    unitAnimator->SetStyles(UnitAnimationsStyle(1, 1, 1, UnitAnimationStyleType::Battle));
    EXPECT_EQ(animator->GetFloat(UnitAnimatorUtility::IdleSetIDHash), 1);
    unitAnimator->SetAnimatorBool(UnitAnimatorUtility::IsGroundedParameterHash, false);
    unitAnimator->SetDeathState(true, 0);
    Step(2);
    EXPECT_TRUE(IsIn("DeathTrigger0")) << "the dead stay down";
    unitAnimator->Ragdoll()->Activate();
    Step(0.2f);

    unitAnimator->Reset();
    object->SetActive(false);
    object->SetActive(true);
    Step(0.1f);
    EXPECT_TRUE(IsIn("NoAction"));
    EXPECT_TRUE(animator->GetBool(UnitAnimatorUtility::IsGroundedParameterHash));
    EXPECT_FALSE(animator->GetBool(UnitAnimatorUtility::DeathParameterHash));
    EXPECT_EQ(animator->GetFloat(UnitAnimatorUtility::IdleSetIDHash), 0);
    EXPECT_FALSE(unitAnimator->Ragdoll()->IsRagdolled());
    // A height above 1.1 means that the body stands again instead of lying where the ragdoll left
    // it.
    EXPECT_GT(unitAnimator->BodyPosition().y, 1.1f);
}

TEST_F(UnitAnimatorTest, SitsInVehiclesAndActsWithTheWholeBodyOnlyOutside) {
    // A seat with nothing but a type. Its points are null, so the pose has to come from the type
    // alone.
    struct LowSeat : IVehicleSeatPlace {
        Event<bool> Occupied;
        Event<bool>& SetOccupiedState() override { return Occupied; }
        bool ControlsAvailable() const override { return true; }
        bool IsOccupied() const override { return false; }
        // The return type needs its namespace, since the method of the same name hides it inside
        // the struct.
        game::SeatType SeatType() const override { return game::SeatType::Low; }
        Transform* PointToSeat() const override { return nullptr; }
        Transform* TakePlaceArea() const override { return nullptr; }
        Transform* TakeAnotherPlaceArea() const override { return nullptr; }
        IUnit* Passenger() const override { return nullptr; }
        void TakePlace(IUnit*) override {}
        void Leave() override {}
    } seat;
    float standing = unitAnimator->BodyPosition().y;
    UnitAnimatorUtility::SetInVehicle(unitAnimator, true, &seat);
    unitAnimator->SetTrigger("Emote", 0);
    Step(0.6f);
    // The body sits at least 0.3 lower although an emote was triggered, so the emote didn't stand
    // him up.
    EXPECT_LT(unitAnimator->BodyPosition().y, standing - 0.3f);
    EXPECT_EQ(animator->GetFloat(UnitAnimatorUtility::VehicleType), 2);
    UnitAnimatorUtility::SetInVehicle(unitAnimator, false, nullptr);
    EXPECT_EQ(animator->LayerWeight(UnitAnimatorUtility::FullBodyLayer), 1);
    // Leaving passes no seat, and the type of the last one stays written.
    EXPECT_EQ(animator->GetFloat(UnitAnimatorUtility::VehicleType), 2);
}

TEST_F(UnitAnimatorTest, EveryAuthoredSkinIsComplete) {
    for (const char* name : {"HeroSkin", "HeroineSkin", "ClerkSkin", "ShopperSkin", "StudentSkin", "PensionerSkin",
                             "BuilderSkin", "ThugSkin", "OfficerSkin"}) {
        SceneObject* skin = Templates::Make(name);
        const auto* worn = skin->Get<IUnitAnimator>();
        // Stops the test here, because the checks below use the pointer.
        ASSERT_NE(worn, nullptr) << name;
        EXPECT_TRUE(worn->Ragdoll() != nullptr && worn->HeadTrack() != nullptr && worn->ArmBones() != nullptr &&
                    worn->Equipment()->GetWeaponSlot("") != nullptr && worn->SelectedSkin() != nullptr)
            << name;
        // Comparing with std::string compares the letters; two plain literals would compare
        // addresses.
        EXPECT_EQ(worn->IsMale(), name != std::string("HeroineSkin") && name != std::string("ShopperSkin"));
    }
}

// The fixture's skin has no template, so the slot has to be there without any authored parts.
TEST_F(UnitAnimatorTest, TheWeaponSlotIsInTheRightHand) {
    Transform* slot = unitAnimator->Equipment()->GetWeaponSlot("Pistol");
    ASSERT_NE(slot, nullptr);
    EXPECT_EQ(slot->Parent(), unitAnimator->GetBone(HumanBone::RightHand));
}

}  // namespace
}  // namespace game
