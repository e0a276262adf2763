/*
 * Drives animators frame by frame and checks the behaviours attached to their states: timed
 * events, tags, leaving a random idle and showing a phone. The first test feeds made-up state
 * times straight into one behaviour; the others set parameters and triggers and let the frame loop
 * run the "person" controller or a skin asset. Callbacks without captures report through static
 * variables, so each test clears its counter or text before relying on it. Every test ends with a
 * reset of the frame loop.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <string>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorState.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "game/units/animator/AnimatorEvents.h"
#include "game/units/animator/AnimatorStateInfoSet.h"
#include "game/units/animator/AnimatorTag.h"

namespace game {
namespace {

struct AnimatorBehavioursTest : testing::Test {
    void TearDown() override { FrameLoop::Reset(); }
    Animator& Person() {
        // The skin starts inactive so that the controller is named before the animator becomes
        // active; one frame then lets it get going.
        SceneObject* skin = SceneObject::Create("skin", nullptr, false);
        Animator* animator = skin->Add<Animator>();
        animator->ControllerName = "person";
        skin->SetActive(true);
        FrameLoop::Step(0.02f);
        return *animator;
    }
};

// An event at .5; each row lists the times reported by the state, and how often the event has fired after each.
TEST_F(AnimatorBehavioursTest, AnEventFiresOncePerLoopAndCatchesUp) {
    struct Case {
        const char* Name;
        bool Loops;
        float Moment;
        std::vector<std::pair<float, int>> Updates;  // the first one enters the state
    };
    Animator& animator = Person();
    for (const Case& test : {Case{"once", false, 0.5f, {{0, 0}, {0.4f, 0}, {0.6f, 1}, {0.9f, 1}, {1.2f, 1}}},
                             Case{"at the start", false, 0, {{0, 1}, {0.5f, 1}}},
                             Case{"looping", true, 0.5f, {{0, 0}, {0.5f, 1}, {1.4f, 1}, {1.5f, 2}, {2.6f, 3}}},
                             Case{"after a long frame", true, 0.5f, {{0.2f, 0}, {2.7f, 1}, {2.75f, 2}, {2.8f, 3}}}}) {
        StringAnimatorEvent behaviour;
        // Static, so that the lambda can reach it without a capture; it is set back for each row.
        static int s_fired;
        s_fired = 0;
        behaviour.eventTriggers.resize(1);
        behaviour.eventTriggers[0].normalizedTime = test.Moment;
        behaviour.RegisterEvents([](const std::string&) { ++s_fired; });
        for (std::size_t i = 0; i < test.Updates.size(); ++i) {
            // With a length of 1 the listed times compare directly with the normalized moment of
            // the event.
            AnimatorState state{.Time = test.Updates[i].first, .Length = 1, .Loops = test.Loops};
            i == 0 ? behaviour.OnStateEntered(animator, state) : behaviour.OnStateUpdated(animator, state);
            EXPECT_EQ(s_fired, test.Updates[i].second) << test.Name << " at " << test.Updates[i].first;
        }
    }
}

TEST_F(AnimatorBehavioursTest, ABlowReportsItsHitByName) {
    Animator& animator = Person();
    static std::string s_told;
    s_told.clear();
    AnimatorEventUtility::TextCallback note = [](const std::string& name) { s_told += name + " "; };
    AnimatorEventUtility::RegisterEvent(&animator, AnimatorEventsConfig::CHECK_FOR_HIT, note);
    // Registering the same callback again must not make it heard twice: the text below holds the
    // name once.
    AnimatorEventUtility::RegisterEvent(&animator, AnimatorEventsConfig::CHECK_FOR_HIT, note);
    animator.SetInt(NameHash("AttackId"), 2);
    animator.SetTrigger(NameHash("Attack"));
    for (int i = 0; i < 30; ++i) FrameLoop::Step(0.02f);
    EXPECT_EQ(s_told, "check4Hit ");
    // One removal is enough even after two registrations, as the second blow adds nothing to the
    // text.
    AnimatorEventUtility::RemoveEvent(&animator, AnimatorEventsConfig::CHECK_FOR_HIT, note);
    animator.SetTrigger(NameHash("Attack"));
    for (int i = 0; i < 30; ++i) FrameLoop::Step(0.02f);
    EXPECT_EQ(s_told, "check4Hit ");
}

// Tries each attack that has a hit event at 6 to 60 frames per second. A long frame must not skip
// the hit and a short one must not repeat it.
TEST_F(AnimatorBehavioursTest, EveryBlowHitsAtAnyFrameRate) {
    Animator& animator = Person();
    static int s_hits;
    AnimatorEventUtility::RegisterEvent(&animator, AnimatorEventsConfig::CHECK_FOR_HIT,
                                        [](const std::string&) { ++s_hits; });
    for (const TriggerVariant& blow : AnimatorController::Get("person").Variants()) {
        const auto hits = [](const ClipEvent& event) { return event.Name == AnimatorEventsConfig::CHECK_FOR_HIT; };
        if (blow.Trigger != "Attack" || std::ranges::none_of(blow.Clip->Events(), hits)) continue;
        for (int rate = 6; rate <= 60; ++rate) {
            s_hits = 0;
            animator.SetInt(NameHash("AttackId"), blow.Id);
            animator.SetTrigger(NameHash("Attack"));
            const float frame = 1 / static_cast<float>(rate);
            // Two extra frames make sure the whole blow is played. At 6 frames per second a step
            // is about 0.167 s, so this adds about 0.33 s.
            for (float time = 0; time < blow.Seconds + 2 * frame; time += frame) FrameLoop::Step(frame);
            EXPECT_EQ(s_hits, 1) << "Attack" << blow.Id << " at " << rate << " frames/s";
        }
    }
}

// Each row is one reason to break off the stretching: moving, holding a weapon, another idle set
// or losing the ground. A single frame after the parameter changes, the layer must be back in the
// state it had before.
TEST_F(AnimatorBehavioursTest, WhoeverStretchesIsReadyAtOnce) {
    const std::pair<const char*, float> reasons[] = {
        {"InputMagnitude", 0.5f}, {"HasWeapon", 1}, {"IdleSet_ID", 1 /* guard */}, {"isGrounded", 0}};
    for (const auto& [parameter, value] : reasons) {
        Animator& animator = Person();
        const int layer = animator.LayerIndex("FullBody"), free = animator.State(layer).Name;
        animator.SetInt(NameHash("RandomIdle_ID"), 1);
        animator.SetTrigger(NameHash("RandomIdleTrigger"));
        // After one second the idle still runs, which shows that the parameter ends it below and
        // not the clip's own end.
        for (int i = 0; i < 50; ++i) FrameLoop::Step(0.02f);
        EXPECT_NE(animator.State(layer).Name, free) << parameter;
        const int hash = NameHash(parameter);
        parameter[0] == 'I' ? animator.SetFloat(hash, value) : animator.SetBool(hash, value != 0);
        FrameLoop::Step(0.02f);
        EXPECT_EQ(animator.State(layer).Name, free) << parameter;
    }
}

TEST_F(AnimatorBehavioursTest, APhoneIsInTheHandOnlyWhileItIsUsed) {
    SceneObject* skin = SceneObject::Clone(*Assets::Load<SceneObject>("PersonSkin"), nullptr, true);
    auto& animator = *skin->Get<Animator>();
    FrameLoop::Step(0.02f);
    Transform* phone = animator.Bone(HumanBone::RightHand)->Find("Phone");
    ASSERT_NE(phone, nullptr);
    auto isShownAfter = [&](float seconds) {
        for (float time = 0; time < seconds; time += 0.02f) FrameLoop::Step(0.02f);
        return phone->Object().IsActive();
    };
    // The first round lets the interaction run out; the second cuts it short by switching the skin
    // off. Its opening check also shows that the first round left the phone hidden.
    for (bool isTakenAway : {false, true}) {
        EXPECT_FALSE(isShownAfter(0.1f));
        animator.SetInt(NameHash("InteractionId"), 3);
        animator.SetTrigger(NameHash("Interaction"));
        EXPECT_TRUE(isShownAfter(0.5f));
        if (isTakenAway) {
            skin->SetActive(false);
            // The restart happens while the skin is inactive, so the state is dropped without
            // playing to its end. The phone must still be hidden soon after the skin returns.
            animator.Restart();
            skin->SetActive(true);
        }
        EXPECT_FALSE(isShownAfter(isTakenAway ? 0.1f : 4));
    }
}

TEST_F(AnimatorBehavioursTest, TagsFollowTheStatesOfTheirLayer) {
    Animator& animator = Person();
    AnimatorStateInfoSet set(&animator);
    auto behaviours = animator.Behaviours<AnimatorTagBase>();
    set.RegisterListener(behaviours);
    // A second registration must leave no trace: the tag still has to vanish when the reload ends.
    set.RegisterListener(behaviours);
    animator.SetTrigger(NameHash("Reload"));
    for (int i = 0; i < 5; ++i) FrameLoop::Step(0.02f);
    int layer = animator.LayerIndex("UpperBody");
    ASSERT_TRUE(set.HasTag(AnimatorTags::IsReloading));
    EXPECT_EQ(set.GetStateInfoUsingTag(AnimatorTags::IsReloading)->layer, layer);
    EXPECT_GT(set.GetCurrentNormalizedTime(layer), 0);
    EXPECT_TRUE(set.HasAllTags(std::vector<std::string>{AnimatorTags::IsReloading, AnimatorTags::UpperbodyPose}));
    // Empty lists match nothing, even for "all", unlike the usual rule for an empty "all".
    EXPECT_FALSE(set.HasAllTags({}));
    EXPECT_FALSE(set.HasAnyTag({}));
    for (int i = 0; i < 100; ++i) FrameLoop::Step(0.02f);
    EXPECT_FALSE(set.HasTag(AnimatorTags::IsReloading));
    // With the reload over, the layer reports zero instead of the last time it had.
    EXPECT_EQ(set.GetCurrentNormalizedTime(layer), 0);

    // Layers count from zero, so the layer count is the first index out of range and the tag is
    // dropped.
    set.AddStateInfo("x", animator.LayerCount());  // no such layer
    EXPECT_FALSE(set.HasTag("x"));
    set.RemoveListener(behaviours);
    for (AnimatorTagBase* behaviour : behaviours) EXPECT_TRUE(behaviour->StateInfos.empty());
}

}  // namespace
}  // namespace game
