#include "game/units/animator/headIK/HeadTrack.h"

#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/units/animator/AnimatorStateInfoSet.h"
#include "game/units/animator/IAnimatorStateInfoController.h"

namespace game {
namespace {

struct Looker : Component, IAnimatorStateInfoController {
    game::AnimatorStateInfoSet* AnimatorStateInfoSet() override {
        if (!Set) Set.emplace(Object().Get<Animator>());
        return &*Set;
    }
    std::optional<game::AnimatorStateInfoSet> Set;

protected:
    void OnLateUpdate() override { Object().Get<HeadTrack>()->UpdateHeadTrack(true); }
};

struct HeadTrackTest : testing::Test {
    void SetUp() override {
        SceneObject* skin = SceneObject::Create("skin", nullptr, false);
        animator = skin->Add<Animator>();
        animator->ControllerName = "person";
        looker = skin->Add<Looker>();
        track = skin->Add<HeadTrack>();
        track->followCamera = false;
        track->Setup([] { return true; });
        skin->SetActive(true);
        Step(0.1f);
    }
    void TearDown() override { FrameLoop::Reset(); }
    static void Step(float seconds) {
        for (float time = 0; time < seconds; time += 0.02f) FrameLoop::Step(0.02f);
    }
    float Yaw() const { return SignedAngle({0, 0, 1}, animator->Bone(HumanBone::Head)->Forward()); }
    HeadLookTarget* Target(Vector3 at) {
        SceneObject* object = SceneObject::Create("shop window");
        object->GetTransform().SetPosition(at);
        auto* target = object->Add<HeadLookTarget>();
        target->useLimitToDetect = false;
        return target;
    }

    Animator* animator = nullptr;
    Looker* looker = nullptr;
    HeadTrack* track = nullptr;
};

TEST_F(HeadTrackTest, LooksAtAPointForAWhile) {
    float before = Yaw();
    track->SetTemporaryLookPoint(track->HeadPoint() + Vector3(5, 0, 5), 1);
    Step(0.9f);
    EXPECT_GT(Yaw(), before + 25);
    Step(1.5f);
    EXPECT_NEAR(Yaw(), before, 6);
}

TEST_F(HeadTrackTest, NothingBehindItTurnsTheHeadUnlessItInsists) {
    HeadLookTarget* target = Target(track->HeadPoint() + Vector3(1, 0, -5));
    track->SetLookTarget(target, true);
    float before = Yaw();
    Step(1);
    EXPECT_NEAR(Yaw(), before, 6);
    target->ignoreHeadTrackAngle = true;
    int entered = 0, left = 0;
    target->onEnterLook().Add({track, [&entered](IHeadTrack*) { ++entered; }});
    target->onExitLook().Add({track, [&left](IHeadTrack*) { ++left; }});
    Step(1);
    EXPECT_GT(Yaw(), before + 50);
    looker->Set->AddStateInfo("Attack", 0);  // busy
    Step(1);
    EXPECT_NEAR(Yaw(), before, 8);
    looker->Set->Reset();
    track->SetSimpleTarget(animator->Bone(HumanBone::LeftFoot));
    Step(0.1f);
    EXPECT_EQ(entered, 1);
    EXPECT_EQ(left, 1);
}

TEST_F(HeadTrackTest, WallsHideTargetsByPointOrByBox) {
    HeadLookTarget* target = Target({0, 1, 6});
    target->sizeArea = {2, 1, 0.1f};
    SceneObject* wall = SceneObject::Create("wall", nullptr, false);
    wall->GetTransform().SetPosition({0, 1, 3});
    wall->Add<BoxCollider>()->SetSize({1, 3, 0.2f});
    wall->SetActive(true);
    auto isVisible = [&](VisibleCheckType check) {
        target->visibleCheckType = check;
        return LookTargetHelper::IsVisible(*target, {0, 1, 0}, 1);
    };
    EXPECT_TRUE(isVisible(VisibleCheckType::None));
    EXPECT_FALSE(isVisible(VisibleCheckType::SingleCast));
    EXPECT_TRUE(isVisible(VisibleCheckType::BoxCast));
    target->HideObject = true;
    EXPECT_FALSE(isVisible(VisibleCheckType::None));
}

}  // namespace
}  // namespace game
