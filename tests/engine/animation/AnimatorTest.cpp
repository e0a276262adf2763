/*
 * Runs animators on small controllers written as text and checks what comes out: states, reported
 * events, root motion and the places of bones. Apart from the parser's error test, a test calls
 * Make to parse a controller and build an object with an animator, then sets parameters and lets
 * Step run the frame loop, since states and bones change as frames pass. The behaviours named by a
 * controller write to one shared log, which Make clears. The frame loop is shared too, so the
 * fixture resets it after each test.
 */
#include "engine/animation/Animator.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <string>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

// Holds the order of calls across all Noted behaviours. Read it only after the Make of the same
// test, which empties it.
std::string s_log;

// Entering adds "+name" and leaving "-name", but an update adds a bare dot, so the log can't tell
// which state was updated.
struct Noted : StateBehaviour {
    explicit Noted(std::string name) : Name(std::move(name)) {}
    void OnStateEntered(Animator&, const AnimatorState&) override { s_log += "+" + Name; }
    void OnStateUpdated(Animator&, const AnimatorState&) override { s_log += "."; }
    void OnStateLeft(Animator&, const AnimatorState&) override { s_log += "-" + Name; }
    std::string Name;
};
// Makes "noted" a word that controller text may use below a state. The words passed in don't
// include "noted" itself, so " noted a" arrives as one word, the name. The Error thrown without a
// name comes out of Parse with file and line put before it, as the last test expects.
const StateBehaviourKind noted{"noted", [](std::span<const std::string> words) -> std::unique_ptr<StateBehaviour> {
                                   if (words.empty()) throw Error("a name is missing");
                                   return std::make_unique<Noted>(words[0]);
                               }};

// Speed picks the mix: 0.5 is pure walk, 1 pure run, and 0.75 lies halfway between them. OnGround
// starts as 1, so tests needn't set it.
constexpr const char* Walker = R"(
float Speed
bool OnGround=1
ground OnGround
start .56
motion Go blend Speed 0 idle .5 walk 1 run
layer Base
state Go Go
)";

// Tolerances and frame counts below rest on 60 frames a second: 120 calls in 2 seconds, for
// example.
constexpr float Frame = 1 / 60.0f;

// Has to sit on the animator's own object. Events with other names are ignored, and the count runs
// on until a test sets it to 0.
class StepCounter : public Component {
public:
    int Steps = 0;

protected:
    void OnAnimationEvent(std::string_view name, std::string_view) override { Steps += name == "Step" ? 1 : 0; }

private:
    DESCRIBED(StepCounter)
};
DESCRIBE(StepCounter)

struct AnimatorTest : testing::Test {
    // The fixture's members are destroyed after TearDown, so the controllers are still there while
    // the loop is reset.
    void TearDown() override { FrameLoop::Reset(); }

    // May be called repeatedly in one test. The members then point to the newest object and
    // animator, while earlier objects aren't removed here and their controllers stay alive in the
    // list. The object is created switched off, so that the animator has its controller before it
    // first becomes active.
    Animator& Make(std::string_view text) {
        s_log.clear();
        controllers.push_back(AnimatorController::Parse(text, "test.controller"));
        object = SceneObject::Create("skin", nullptr, false);
        animator = object->Add<Animator>();
        animator->SetController(controllers.back().get());
        object->SetActive(true);
        return *animator;
    }
    static void Step(float seconds) {
        // Rounds rather than cuts off, as the quotient of two floats may fall just below a whole
        // number: 0.2 seconds must give 12 frames, not 11. Less than half a frame runs nothing.
        for (int i = 0, count = static_cast<int>(std::lround(seconds / Frame)); i < count; ++i) FrameLoop::Step(Frame);
    }
    // A state only knows the hash of its name, so the known names are hashed and compared. A test
    // that uses another state name must add it here, or it gets "?". Hit0 and Hit1 are the
    // variants made by "play Hit".
    std::string StateName(int layer = 0) const {
        for (const char* name : {"A", "B", "C", "D", "Hit0", "Hit1"}) {
            if (animator->State(layer).Name == NameHash(name)) return name;
        }
        return "?";
    }

    // Owns what the animators get as plain pointers, so nothing may be taken out while an animator
    // still runs.
    std::vector<std::unique_ptr<AnimatorController>> controllers;
    SceneObject* object = nullptr;
    Animator* animator = nullptr;
};

// Two frames after each change leave just one dot. The second part of the log, "+b-a.", shows that
// B is entered first.
TEST_F(AnimatorTest, TheNextStateIsEnteredBeforeTheOldOneIsLeft) {
    Make("bool On\nlayer Base\nstate A idle\n noted a\n to B when On\nstate B walk\n noted b\n");
    Step(2 * Frame);
    EXPECT_EQ(s_log, "+a.");
    animator->SetBool(NameHash("On"), true);
    Step(2 * Frame);
    EXPECT_EQ(s_log, "+a.+b-a.");
}

// Comparisons are strict, as 0.5 doesn't pass "Speed>.5", and several conditions must all hold.
// "after" counts seconds, "past" a share of the clip: .5 of 1.25 seconds is 0.625. Without
// conditions B follows 0.15 seconds before the clip ends, at 1.1.
TEST_F(AnimatorTest, ConditionsOpenTransitions) {
    struct Case {
        const char* When;
        float Speed;
        bool On;
        float Seconds;  // until the transition opens; below 0: never
    };
    for (const Case& test :
         {Case{"On", 0, true, 0}, Case{"On", 0, false, -1}, Case{"!On", 0, false, 0}, Case{"Speed>.5", 0.6f, false, 0},
          Case{"Speed>.5", 0.5f, false, -1}, Case{"Speed<.5 On", 0.4f, false, -1}, Case{"Speed=2", 2, false, 0},
          Case{"Speed!=2", 2, false, -1}, Case{"after .5", 0, false, 0.5f}, Case{"past .5", 0, false, 0.5f * 1.25f},
          Case{"", 0, false, 1.25f - 0.15f}}) {
        // An empty case leaves out the word "when" altogether, which is how a transition without
        // conditions is written.
        std::string when = *test.When == 0 ? "" : std::string("when ") + test.When;
        Make("bool On\nfloat Speed\nlayer Base\nstate A landHard\n to B " + when + "\nstate B idle\n");
        animator->SetBool(NameHash("On"), test.On);
        animator->SetFloat(NameHash("Speed"), test.Speed);
        // Starts A before the clock runs. This frame isn't counted, which the tolerance of 2.5
        // frames below allows for.
        Step(Frame);
        float seconds = 0;
        while (StateName() == "A" && seconds < 3) {
            Step(Frame);
            seconds += Frame;
        }
        // The loop gives up at 3 seconds, so a transition that never opens is expected to read 3.
        EXPECT_NEAR(seconds, test.Seconds < 0 ? 3 : test.Seconds, 2.5f * Frame) << test.When << " at " << test.Speed;
    }
}

// A walk cycle lasts 1 second and has two steps, so 7 seconds give 14. Running gives 20, ten
// cycles of 0.7 seconds. One step more or less is allowed, because counting starts anywhere in a
// cycle. Ahead at -1 must give the same counts.
TEST_F(AnimatorTest, EachFootstepIsReportedOncePerCycleInBothDirections) {
    Make(
        "float Speed\nfloat Side\nfloat Ahead=1\nmotion Go blend Speed 0 idle .5 walk 1 run\nlayer Base\n"
        "state A Go steer Side Ahead\n");
    auto* counter = object->Add<StepCounter>();
    for (const float speed : {0.5f, 1.0f}) {
        for (const float ahead : {1.0f, -1.0f}) {
            animator->SetFloat(NameHash("Speed"), speed);
            animator->SetFloat(NameHash("Ahead"), ahead);
            counter->Steps = 0;
            Step(7);
            EXPECT_NEAR(counter->Steps, speed < 1 ? 14 : 20, 1) << "speed " << speed << ", ahead " << ahead;
        }
    }
}

// Hit is set while Free is still false, so it has to wait through five frames. Once Free is true
// it is used up, and HitId 1 selects Hit1. GetBool reads a trigger like a bool.
TEST_F(AnimatorTest, ATriggerStaysSetUntilItIsUsedAndPicksItsVariant) {
    Make(
        "trigger Hit\nint HitId\nbool Free\nlayer Base\nstate A idle\nplay Hit when Free back .2\n 0 hitHead\n 1 "
        "hitGut\n");
    Step(Frame);
    animator->SetInt(NameHash("HitId"), 1);
    animator->SetTrigger(NameHash("Hit"));
    Step(5 * Frame);
    EXPECT_EQ(StateName(), "A");
    EXPECT_TRUE(animator->GetBool(NameHash("Hit")));
    animator->SetBool(NameHash("Free"), true);
    Step(Frame);
    EXPECT_EQ(StateName(), "Hit1");
    EXPECT_FALSE(animator->GetBool(NameHash("Hit")));
    Step(0.6f);
    EXPECT_EQ(StateName(), "A") << "back when it is over";

    animator->SetInt(NameHash("HitId"), 7);  // there is no such animation, so the first one is used
    animator->SetTrigger(NameHash("Hit"));
    Step(Frame);
    EXPECT_EQ(StateName(), "Hit0");
    // Hit0 is already playing here, so this trigger has to start the same state again. Time counts
    // clip lengths, so below 0.5 means less than half of the clip.
    animator->SetTrigger(NameHash("Hit"));
    Step(0.2f);
    EXPECT_LT(animator->State(0).Time, 0.5f) << "anew, by another trigger";
}

// Time isn't wrapped at the end of a loop: 1.25 seconds at a length of 0.5 make 2.5. The second
// spent switched off would have added 2 more. Bones can't be had while the object is off, so
// callers must expect null.
TEST_F(AnimatorTest, TimeGrowsOverLoopsAndIsKeptWhileTheObjectIsOff) {
    Make("layer Base\nstate A walk speed 2\n");
    Step(1.25f);
    EXPECT_NEAR(animator->State(0).Time, 2.5f, 0.05f);
    EXPECT_TRUE(animator->State(0).Loops);
    EXPECT_NEAR(animator->State(0).Length, 0.5f, 1e-4f);
    object->SetActive(false);
    EXPECT_EQ(animator->Bone(HumanBone::Head), nullptr);
    Step(1);
    object->SetActive(true);
    EXPECT_NEAR(animator->State(0).Time, 2.5f, 0.05f);
    EXPECT_NE(animator->Bone(HumanBone::Head), nullptr);
}

TEST_F(AnimatorTest, RootMotionIsReportedAndNeverApplied) {
    Make(Walker);
    animator->SetFloat(NameHash("Speed"), 0.5f);
    object->GetTransform().SetRotation(Quaternion(std::sqrt(0.5f), 0, std::sqrt(0.5f), 0));  // towards +x
    // Static, so the handler can use them without capturing them. They outlive the test, hence the
    // reset before use when tests are repeated.
    static int s_calls;
    static Vector3 s_way;
    s_calls = 0;
    s_way = Vector3{0};
    animator->OnRootMotion().Add({animator, [this] {
                                      ++s_calls;
                                      s_way += animator->DeltaPosition();
                                      Vector3 root = animator->RootPosition();
                                      EXPECT_EQ(root, object->GetTransform().Position() + animator->DeltaPosition());
                                  }});
    Step(2);
    // One call per frame: 2 seconds of 60 frames. The way of 2.8 in that time is 1.4 a second,
    // along x because the object was turned. The object itself stays at the origin, as this
    // handler only adds up.
    EXPECT_EQ(s_calls, 120);
    EXPECT_NEAR(s_way.x, 2.8f, 0.05f);
    EXPECT_NEAR(s_way.z, 0, 1e-3f);
    EXPECT_EQ(object->GetTransform().Position(), Vector3{0});

    animator->Evaluate(0);  // takes new parameters, moves nobody
    animator->SetAppliesRootMotion(false);
    Step(Frame);
    // Neither Evaluate(0) nor the frame with root motion switched off called the handler.
    EXPECT_EQ(s_calls, 120);
    EXPECT_EQ(animator->DeltaPosition(), Vector3{0});
}

// |  o->  the body moves on, but the foot carrying it doesn't
TEST_F(AnimatorTest, PlantedFeetStayWhereTheyAre) {
    // Unlike the test before, the handler moves the object to the root position, so the body
    // really travels while the feet are measured.
    for (float speed : {0.5f, 0.75f, 1.0f}) {
        Make(Walker);
        animator->SetFloat(NameHash("Speed"), speed);
        animator->OnRootMotion().Add(
            {animator, [this] { object->GetTransform().SetPosition(animator->RootPosition()); }});
        Step(1);
        float slid = 0, stood = 0;
        Vector3 last[2] = {Vector3{0}, Vector3{0}};
        for (int i = 0; i < 180; ++i) {
            Step(Frame);
            for (int side = 0; side < 2; ++side) {
                Transform* foot = animator->Bone(side == 0 ? HumanBone::LeftFoot : HumanBone::RightFoot);
                // A point at the front of the sole, given in the foot's own space, since the foot
                // may roll while this point rests.
                Vector3 ball = foot->ToWorld({0, -0.07f, 0.12f});
                // A foot counts as planted when the point is below 1 cm in two frames running. The
                // first round is left out because last still holds zeros, which would pass as a
                // foot on the ground.
                if (ball.y < 0.01f && last[side].y < 0.01f && i > 0) {
                    slid += glm::length(Vector3(ball.x - last[side].x, 0, ball.z - last[side].z));
                    stood += Frame;
                }
                last[side] = ball;
            }
        }
        // Makes sure that feet were planted at all, so the division below has a sound divisor and
        // can't pass on nothing.
        EXPECT_GT(stood, 0.3f) << speed;
        EXPECT_LT(slid / stood, 0.05f) << "m/s at " << speed;
    }
}

//    o
// __/|\__ ->  feet stay on the car that carries him
TEST_F(AnimatorTest, FeetMoveWithTheirCarrier) {
    // The offset from the object is compared, not the place in the world. The car covers 0.2 per
    // frame, 12 a second, and Carry gets the same way before each frame. A shift without Carry
    // leaves the feet behind, as FeetFollowAPush shows.
    Make("layer Base\nstate A idle\n");
    Step(1);
    const auto foot = [&] {
        return animator->Bone(HumanBone::LeftFoot)->Position() - object->GetTransform().Position();
    };
    const Vector3 before = foot();
    for (int i = 0; i < 30; ++i) {
        const Vector3 way{0.2f, 0, 0};
        object->GetTransform().SetPosition(object->GetTransform().Position() + way);
        animator->Carry(way);
        Step(Frame);
        ASSERT_LT(glm::distance(foot(), before), 0.02f) << i;
    }
}

//   o     standing on the edge of a step
//  /|
// |‾‾|__
TEST_F(AnimatorTest, EachFootStandsOnItsOwnStep) {
    Make("layer Base\nstate A idle\n");
    SceneObject* step = SceneObject::Create("step");
    // Centred at x -1 and 2 wide, the step ends at x 0, right below the body, with its top at 0.2.
    // The floor's top is at 0, so the feet should differ by 0.2.
    step->Add<BoxCollider>()->SetSize({2, 0.2f, 2});
    step->GetTransform().SetPosition({-1, 0.1f, 0});
    SceneObject* floor = SceneObject::Create("floor");
    floor->Add<BoxCollider>()->SetSize({9, 1, 9});
    floor->GetTransform().SetPosition({0, -0.5f, 0});
    object->GetTransform().SetPosition({0, 0.2f, 0});
    Step(1);
    const float left = animator->Bone(HumanBone::LeftFoot)->Position().y;
    const float right = animator->Bone(HumanBone::RightFoot)->Position().y;
    EXPECT_NEAR(left - right, 0.2f, 0.01f);
}

// Pushed slightly he leans, and soon puts his feet below him again.
TEST_F(AnimatorTest, FeetFollowAPush) {
    // Right after a push of 0.15 the foot is still near its old place, so its offset has changed
    // by over 0.1. After 90 more frames, 1.5 seconds, the offset is nearly the old one.
    Make("layer Base\nstate A idle\n");
    const auto foot = [&] {
        return animator->Bone(HumanBone::LeftFoot)->Position() - object->GetTransform().Position();
    };
    Step(1);
    const Vector3 before = foot();
    object->GetTransform().SetPosition({0.15f, 0, 0});
    Step(Frame);
    EXPECT_GT(glm::distance(foot(), before), 0.1f);
    for (int i = 0; i < 90; ++i) Step(Frame);
    EXPECT_LT(glm::distance(foot(), before), 0.05f);
}

TEST_F(AnimatorTest, BonesFollowASuddenTurnSmoothly) {
    Make("layer Base\nstate A idle\n");
    Step(1);
    const Transform& hips = *animator->Bone(HumanBone::Hips);
    Vector3 last = hips.Forward();
    const Quaternion turn = AngleAxis(150, {0, 1, 0});
    const Vector3 wanted = turn * last;
    object->GetTransform().SetRotation(turn);
    // Told after the rotation is set, with the same angle. A jump would show as 150 degrees in one
    // frame; eased, no frame may reach 60, and after 18 frames, 0.3 seconds, the hips must be
    // within 3 degrees of the goal.
    animator->EaseTurn(150);
    float fastest = 0;
    for (int i = 0; i < 18; ++i) {
        Step(Frame);
        fastest = std::max(fastest, Angle(hips.Forward(), last));
        last = hips.Forward();
    }
    EXPECT_LT(fastest, 60) << "degrees in a frame";
    EXPECT_LT(Angle(last, wanted), 3);
}

// A person who appears slightly above the ground and sinks onto it doesn't keep his feet in the air.
TEST_F(AnimatorTest, FeetComeDownWithTheBody) {
    // The drop of 0.5 comes in one go. One second later the foot must be as high above the
    // object's origin as before.
    Make("layer Base\nstate A idle\n");
    const auto foot = [&] {
        return animator->Bone(HumanBone::LeftFoot)->Position() - object->GetTransform().Position();
    };
    Step(1);
    const float before = foot().y;
    object->GetTransform().SetPosition({0, -0.5f, 0});
    Step(1);
    EXPECT_NEAR(foot().y, before, 0.02f);
}

TEST_F(AnimatorTest, BonesKeepValuesWrittenAfterTheAnimator) {
    Make("layer Base\nstate A idle\n");
    struct Turner : Component {
        Transform* Head = nullptr;

    protected:
        // Half a turn about y, so y is exactly 1 and w is 0. It is written in each frame, and must
        // still be there when the frame is over.
        void OnLateUpdate() override { Head->SetLocalRotation(Quaternion(0, 0, 1, 0)); }
    };
    Step(Frame);
    Quaternion posed = animator->Bone(HumanBone::Head)->LocalRotation();
    // Created switched off, because OnLateUpdate uses Head without a check and Head is set only
    // afterwards.
    SceneObject* other = SceneObject::Create("turner", nullptr, false);
    Turner* turner = other->Add<Turner>();
    turner->Head = animator->Bone(HumanBone::Head);
    other->SetActive(true);
    Step(3 * Frame);
    EXPECT_EQ(turner->Head->LocalRotation().y, 1);
    turner->SetEnabled(false);
    Step(Frame);
    // Absolute values, because a quaternion and its negative are the same rotation.
    EXPECT_NEAR(std::abs(turner->Head->LocalRotation().w), std::abs(posed.w), 0.01f);
}

// Arms starts at weight 0, so the first second shows the idle pose alone. At weight 1 the arm
// follows aimPistol, while the leg, outside the mask, keeps its pitch. An unknown layer name gives
// -1.
TEST_F(AnimatorTest, ALayerMovesOnlyItsJointsByItsWeight) {
    Make("layer Base\nstate A idle\nlayer Arms weight 0 mask arms\nstate B aimPistol\n");
    EXPECT_EQ(animator->LayerIndex("Arms"), 1);
    EXPECT_EQ(animator->LayerIndex("None"), -1);
    auto pitch = [&](HumanBone bone) { return animator->Bone(bone)->LocalRotation().x; };
    Step(1);
    float arm = pitch(HumanBone::RightUpperArm), leg = pitch(HumanBone::RightUpperLeg);
    animator->SetLayerWeight(1, 1);
    Step(Frame);
    EXPECT_LT(pitch(HumanBone::RightUpperArm), arm - 0.5f) << "raised";
    EXPECT_NEAR(pitch(HumanBone::RightUpperLeg), leg, 0.02f);
}

// A ragdoll left the bones somewhere; getting up starts from there.
TEST_F(AnimatorTest, BlendsBackFromAForeignPose) {
    Make("layer Base\nstate A idle\n");
    Step(0.5f);
    Transform *hips = animator->Bone(HumanBone::Hips), *shin = animator->Bone(HumanBone::LeftLowerLeg);
    const Vector3 knee = shin->LocalPosition();
    animator->SetEnabled(false);
    shin->SetLocalPosition(knee + Vector3{0.1f, 0, 0});
    hips->SetPose({0.6f, 0.15f, 0.8f}, Quaternion(std::sqrt(0.5f), -std::sqrt(0.5f), 0, 0));
    // Takes the pose as it is at this call, so it must come after the bones are placed. The move
    // that follows must not count: the first frame starts near the lying pose, not at {0, 1, 0}.
    animator->BlendFromBones(1);
    hips->SetLocalPose({0, 1, 0}, Quaternion(1, 0, 0, 0));  // moved by something else
    animator->SetEnabled(true);
    Step(Frame);
    EXPECT_LT(glm::length(hips->Position() - Vector3(0.6f, 0.15f, 0.8f)), 0.1f);
    // Longer than the blend of 1 second, so nothing of the foreign pose may be left, and the shin
    // is back at exactly its old local position.
    Step(1.1f);
    EXPECT_LT(glm::length(hips->Position() - Vector3(0, 0.96f, 0)), 0.1f);
    EXPECT_EQ(shin->LocalPosition(), knee);
}

// After a blend time of 0 and a restart, the fade of .4 must still work. At 0.2 seconds the arm
// should be about halfway: the tolerance accepts a quarter to three quarters of the way, so a jump
// to the new clip fails.
TEST_F(AnimatorTest, ARestartedPersonBlendsFromClipToClip) {
    Make("bool Armed\nlayer Base\nstate A idle\n to B when Armed fade .4\nstate B aimPistol\n");
    Step(0.5f);
    animator->BlendFromBones(0);
    animator->Restart();
    Step(0.5f);
    auto pitch = [&] { return animator->Bone(HumanBone::RightUpperArm)->LocalRotation().x; };
    const float lowered = pitch();
    animator->SetBool(NameHash("Armed"), true);
    Step(0.2f);
    const float half = pitch();
    Step(0.5f);
    const float raised = pitch();
    EXPECT_NEAR(half, (lowered + raised) / 2, std::abs(raised - lowered) / 4);
}

// Each message starts with the name given to Parse and the line, counted from 1. Texts that parse
// without an Error fail the test.
TEST_F(AnimatorTest, MistakesInControllersNameTheirLine) {
    struct Case {
        const char* Text;
        const char* Message;
    };
    for (const Case& test :
         {Case{"layer Base\nstate A nothing\n", "test.controller:2: there is no motion or clip nothing"},
          Case{"layer Base\nstate A idle\n to B when On\n", "test.controller:3: there is no parameter On"},
          Case{"layer Base\nstate A idle\n to C fade .2\n", "test.controller:3: there is no state C in this layer"},
          Case{"layer Base\nstate A idle\n noted\n", "test.controller:3: a name is missing"},
          Case{"layer Base\nstate A idle\n dances\n", "test.controller:3: unknown word dances"},
          Case{"state A idle\n", "test.controller:1: a layer has to come first"}}) {
        try {
            AnimatorController::Parse(test.Text, "test.controller");
            ADD_FAILURE() << test.Text;
        } catch (const Error& error) {
            EXPECT_STREQ(error.what(), test.Message);
        }
    }
}

}  // namespace
}  // namespace engine
