#include "game/units/ragdoll/Ragdoll.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "engine/animation/Animator.h"
#include "engine/loop/FrameLoop.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

namespace game {
namespace {

struct RagdollTest : testing::Test {
    void SetUp() override {
        SceneObject* floor = SceneObject::Create("floor", nullptr, false);
        floor->SetLayer(static_cast<int>(Layer::Environment));
        floor->GetTransform().SetPosition({0, -0.5f, 0});
        floor->Add<BoxCollider>()->SetSize({50, 1, 50});
        floor->SetActive(true);
        SceneObject* skin = SceneObject::Create("skin", nullptr, false);
        ragdoll = skin->Add<Ragdoll>();  // before the animator, as the order mustn't matter
        animator = skin->Add<Animator>();
        animator->ControllerName = "person";
        skin->SetActive(true);
        Step(0.2f);
    }
    void TearDown() override { FrameLoop::Reset(); }
    static void Step(float seconds) {
        for (float time = 0; time < seconds; time += 0.02f) FrameLoop::Step(0.02f);
    }

    Ragdoll* ragdoll = nullptr;
    Animator* animator = nullptr;
};

//  o        o_
// /|\  ->  /\  ->  __o/_  ->  gets up again
TEST_F(RagdollTest, FallsIsThrownAndGoesBackToTheAnimation) {
    ASSERT_EQ(ragdoll->BodyParts().size(), 11u);
    EXPECT_TRUE(ragdoll->ParentRigb()->IsKinematic());
    Transform* above = ragdoll->RootTransform()->Parent();
    ragdoll->TakeImpact(Vector3(0, 0, 50));  // not yet
    int calls = 0;
    ragdoll->OnActivate().Add({ragdoll, [&calls] { ++calls; }});
    ragdoll->Activate();
    ragdoll->Activate();
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(animator->IsEnabled());
    EXPECT_EQ(ragdoll->RootTransform()->Parent(), nullptr);
    ragdoll->TakeImpact(Vector3(0, 0, 12));
    EXPECT_GT(ragdoll->ParentRigb()->Velocity().z, 0.5f);
    ragdoll->TryEnableKinematic();  // doesn't affect an active one
    EXPECT_FALSE(ragdoll->ParentRigb()->IsKinematic());
    Step(3);
    EXPECT_TRUE(ragdoll->IsStabilized());
    EXPECT_LT(ragdoll->Position().y, 0.4f);

    Vector3 lay = ragdoll->Position();
    ragdoll->BlendToAnim();
    EXPECT_TRUE(ragdoll->IsRagdolled());
    Step(0.02f);
    EXPECT_LT(glm::length(ragdoll->Position() - lay), 0.15f) << "the way up begins where it lay";
    ragdoll->Restore();
    EXPECT_FALSE(ragdoll->IsRagdolled());
    EXPECT_TRUE(animator->IsEnabled());
    EXPECT_EQ(ragdoll->RootTransform()->Parent(), above);
    EXPECT_TRUE(ragdoll->ParentRigb()->IsKinematic());
    EXPECT_FALSE(ragdoll->ParentRigb()->UsesGravity());
    Step(2);
    EXPECT_GT(ragdoll->Position().y, 0.8f);
}

TEST_F(RagdollTest, ARequestIsServedOnceInTheNextFrame) {
    ragdoll->ActiveByCheat();
    EXPECT_FALSE(ragdoll->IsRagdolled());
    Step(0.02f);
    EXPECT_TRUE(ragdoll->IsRagdolled());
    ragdoll->ActiveByCheat();
    Step(0.02f);
    ragdoll->Reset();
    Step(0.04f);
    EXPECT_FALSE(ragdoll->IsRagdolled());
}

TEST_F(RagdollTest, AfterAResetHeStandsWhereHisBodyIsAtOnce) {
    ragdoll->Activate();
    Step(1);
    animator->GetTransform().SetPosition({0, 0, 20});
    ragdoll->Reset();
    Step(0.04f);
    EXPECT_LT(glm::length(ragdoll->Position() - Vector3(0, 0.9f, 20)), 0.3f);
}

}  // namespace
}  // namespace game
