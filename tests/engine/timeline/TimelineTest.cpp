/*
 * Plays a short timeline on real scene objects and checks places, cuts, activation, looping at the
 * end, pausing and rebinding. The fixture reads the tracks from JSON into Course, binds them by
 * name to children of Stage and counts the player's stops. Each test then moves time with Play and
 * compares the objects with the keys. The player keeps a pointer to Course, so a test can read
 * other tracks into it before playing.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <glm/geometric.hpp>
#include <string>

#include "engine/animation/Animator.h"
#include "engine/base/JsonReader.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/timeline/TimelinePlayer.h"

namespace timeline_test {

using namespace engine;

//  s        0      1      2      3      4
//  Hero     |--walks 4 m---------|
//  Camera   |--50°--------|cut: 30°-----|
//  Car                    |xxxxxx|
struct TimelineTest : testing::Test, Lifetime {
    Timeline Course;
    SceneObject* Stage = SceneObject::Create("Stage");
    SceneObject* Hero = SceneObject::Create("Hero", &Stage->GetTransform());
    SceneObject* Eye = SceneObject::Create("Eye", &Stage->GetTransform());
    SceneObject* Car = SceneObject::Create("Car", &Stage->GetTransform());
    TimelinePlayer* Player = nullptr;
    // Counts OnStopped, to show that a stop is reported once and not on every frame or call.
    int Stops = 0;

    TimelineTest() {
        ReadJson(R"({"Tracks": [
            {"$type": "PoseTrack", "Name": "Body", "Keys": [{"Time": 0}, {"Time": 3, "Position": [0, 0, 4]}]},
            {"$type": "AnimationTrack", "Name": "Skin", "Parts": [{"Clip": "walk", "Length": 3}]},
            {"$type": "PoseTrack", "Name": "Camera", "Keys": [
                {"Time": 0, "Position": [0, 2, 0], "FieldOfView": 50},
                {"Time": 2, "Position": [9, 2, 0], "FieldOfView": 30, "IsCut": true},
                {"Time": 4, "Position": [9, 4, 0], "FieldOfView": 30}]},
            {"$type": "ActivationTrack", "Name": "Car", "Spans": [[2, 3]]}]})",
                 "t.json", Course);
        // Away from the origin, so that places relative to the stage differ from places in the
        // world.
        Stage->GetTransform().SetPosition({100, 0, 0});
        Eye->Add<Camera>();
        // Inactive while the player is added and set up, so that it becomes active only with its
        // course and bindings in place.
        Stage->SetActive(false);
        Player = Stage->Add<TimelinePlayer>();
        Player->Course = &Course;
        // Hero is bound twice: Body moves his transform and Skin plays a clip on him.
        Player->Bindings = {{"Body", Hero}, {"Skin", Hero}, {"Camera", Eye}, {"Car", Car}};
        Player->OnStopped().Add({this, [this] { ++Stops; }});
        Stage->SetActive(true);
    }
    void TearDown() override { FrameLoop::Reset(); }
    static void Play(float seconds) {
        // Rounding keeps a float error from adding or dropping a frame: 1.5 seconds are 30 steps
        // of 0.05.
        for (int i = 0; i < std::lround(seconds * 20); ++i) FrameLoop::Step(0.05f);
    }
};

TEST_F(TimelineTest, MovesBoundObjectsAndStopsAtItsEnd) {
    // The longest track decides: the camera's last key is at 4, while the others end at 3.
    EXPECT_FLOAT_EQ(Player->Duration(), 4);
    Player->Play();
    EXPECT_FALSE(Car->IsActive()) << "its first moment is shown at once";
    Play(1.5f);
    EXPECT_NEAR(Hero->GetTransform().Position().x, 100, 1e-4f) << "places are seen from the player";
    // Half of the 3 seconds has passed, so he is halfway along his 4 metres.
    EXPECT_NEAR(Hero->GetTransform().Position().z, 2, 0.1f);
    // Blending towards the cut's key would already give 6.75, three quarters of the way to 9.
    EXPECT_NEAR(Eye->GetTransform().LocalPosition().x, 0, 1e-4f) << "a cut is not a way";
    // Now at 2.5 seconds: past the camera's cut at 2 and inside the car's span from 2 to 3.
    Play(1);
    EXPECT_TRUE(Car->IsActive());
    EXPECT_NEAR(Eye->GetTransform().LocalPosition().x, 9, 1e-4f);
    EXPECT_FLOAT_EQ(Eye->Get<Camera>()->FieldOfView, 30);
    // Hero was given no skeleton or animator here, so this node has to come from playing the clip.
    Transform* foot = Hero->GetTransform().Find("Hips");
    EXPECT_NE(foot, nullptr) << "a person without states of his own still plays clips";
    Play(2);
    EXPECT_FALSE(Player->IsPlaying());
    EXPECT_EQ(Stops, 1);
}

TEST_F(TimelineTest, LooksAtAPointAllTheWayAndGivesABodyItsSpeed) {
    ReadJson(R"({"Tracks": [{"$type": "PoseTrack", "Name": "Body", "Keys": [
        {"Time": 0, "Position": [-5, 0, 0], "LookAt": [0, 0, 5]}, {"Time": 1, "Position": [5, 0, 0], "LookAt": [0, 0, 5]}]}]})",
             "t.json", Course);
    Player->Bindings = {{"Body", Hero}};
    auto* body = Hero->Add<RigidBody>();
    Player->Play();
    for (int i = 0; i < 4; ++i) {
        Play(0.2f);
        const Transform& hero = Hero->GetTransform();
        // The point is given relative to the stage and has to be taken into the world first. At an
        // even pace, turning evenly between the two end directions would be about 4 degrees off at
        // 0.2 seconds, which the limit of 0.999 rejects.
        const Vector3 wanted = glm::normalize(Stage->GetTransform().ToWorld({0, 0, 5}) - hero.Position());
        EXPECT_GT(glm::dot(hero.Forward(), wanted), 0.999f) << i;
        // He covers 10 metres in a second; the limit of 4 leaves room for a slow start and end.
        EXPECT_GT(body->Velocity().x, 4) << i;
    }
}

TEST_F(TimelineTest, HoldsItsLastMomentAndWaitsWhilePaused) {
    Player->AtEnd = TimelineEnd::Holds;
    Player->Play();
    Play(1);
    Player->Pause();
    Play(5);
    // The five paused seconds do not count.
    EXPECT_NEAR(Player->Time(), 1, 0.01f);
    Player->Play();
    Player->SetSpeed(3);
    // Three seconds at triple speed would lead from 1 to 10, so time is held at the end, 4.
    Play(3);
    EXPECT_EQ(Stops, 0) << "who holds never stops by himself";
    EXPECT_NEAR(Eye->GetTransform().Position().y, 4, 1e-4f);
    Player->Play();
    Play(0.5f);
    // Starts from 0 again and keeps the speed: 0.5 seconds times 3 is 1.5.
    EXPECT_NEAR(Player->Time(), 1.5f, 0.05f) << "asked again, it begins anew";
    Player->Stop();
    // A player that has stopped already does not report it a second time.
    Player->Stop();
    EXPECT_EQ(Stops, 1);
}

TEST_F(TimelineTest, AnotherObjectTakesOverATrack) {
    SceneObject* other = SceneObject::Create("Other");
    int found = 0;
    // By reference, because the new target has to be written into the player's own output.
    for (TimelinePlayer::Output& output : Player->Outputs()) {
        if (!(output.Target == TimelineTarget(Hero))) continue;  // except for his animator's track
        output.Target = &other->GetTransform();
        ++found;
    }
    EXPECT_EQ(found, 1);
    Player->Play();
    // Just past the last key of Body at 3 seconds, so the new object stands at z 4 while Hero has
    // not moved.
    Play(3.2f);
    EXPECT_NEAR(other->GetTransform().Position().z, 4, 1e-3f);
    EXPECT_NEAR(Hero->GetTransform().Position().z, 0, 1e-3f);
    other->Destroy();
    Play(0.2f);
    EXPECT_TRUE(Player->IsPlaying()) << "one that is gone is left out";
}

}  // namespace timeline_test
