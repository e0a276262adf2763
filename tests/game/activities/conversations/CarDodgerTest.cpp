/*
 * Drives a car at a standing person and checks that CarDodger moves him out of its way and back
 * home. The navigation is baked from the floor before the person and the car exist, so neither of
 * them leaves a mark in it.
 */
#include "game/activities/conversations/CarDodger.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/navigation/Navigation.h"
#include "engine/navigation/NavigationBake.h"
#include "engine/scene/Layers.h"
#include "tests/engine/physics/PhysicsTest.h"

namespace game {
namespace {

struct CarDodgerTest : PhysicsTest {
    // The navigation is shared by the whole process, so it is cleared for the next test.
    ~CarDodgerTest() override { Navigation::Clear(); }
};

TEST_F(CarDodgerTest, HeStepsAsideForCarsAndComesBack) {
    constexpr Vector3 Home{0, 0, 0};
    Box({0, -0.5f, 0}, {60, 1, 60});
    Navigation::Load(BakeNavigation(CollectNavigation()));
    SceneObject* person = SceneObject::Create("Person");
    person->GetTransform().SetPosition(Home);
    auto* body = SceneObject::Create("Body", &person->GetTransform())->Add<Animator>();
    SceneObject& car = Box({0, 1, -25}, {2, 1.5f, 4.5f});
    car.SetLayer(static_cast<int>(Layer::Car));
    auto* hull = car.Add<RigidBody>();
    hull->SetUsesGravity(false);

    CarDodger dodger;
    // Returns the least distance between the hull and a point 1 m above his feet, the height of
    // the car's middle. The dodger is updated before each frame.
    const auto drive = [&](Vector3 from, Vector3 velocity, float seconds) {
        float nearest = 100;
        car.GetTransform().SetPosition(from);
        hull->SetVelocity(velocity);
        for (float time = 0; time < seconds; time += 1 / 60.0f) {
            dodger.Update(person->GetTransform(), *body);
            FrameLoop::Step(1 / 60.0f);
            const Vector3 place = person->GetTransform().Position() + Vector3{0, 1, 0};
            nearest = std::min(nearest, Distance(car.Get<Collider>()->ClosestPoint(place), place));
        }
        return nearest;
    };
    struct Way {
        Vector3 From, Velocity;
        float Seconds;
    };
    // One fast car and one slow: at 20 m/s the first gets from z = -25 to 15 in 2 s, at 2 m/s the
    // second from -8 to 6 in 7 s, so both go past him at 0.
    for (const Way& way : {Way{{0.3f, 1, -25}, {0, 0, 20}, 2}, Way{{-1, 1, -8}, {0, 0, 2}, 7}}) {
        EXPECT_GT(drive(way.From, way.Velocity, way.Seconds), 0.3f) << way.Velocity.z << " m/s";
        // The car stands far off for 8 s, which gives him time to walk home.
        drive({25, 1, 25}, {0, 0, 0}, 8);
        EXPECT_EQ(person->GetTransform().Position(), Home);
    }
    // He doesn't run from a car that passes beside him.
    drive({3, 1, -25}, {0, 0, 20}, 2);
    EXPECT_EQ(person->GetTransform().Position(), Home);
}

}  // namespace
}  // namespace game
