/*
 * Drives a car with four wheel colliders over flat ground, a kerb and a slope, and compares its
 * motion with simple vehicle mechanics. Build assembles the car and has to come before Drive,
 * which sets torque, brakes and steering on the wheels; they keep these values through the
 * following steps until Drive is called again. The car's own box stays clear of the road, so it is
 * the wheels that carry it. Forward is z, right is x, and the car's origin is at the height of the
 * road once it has settled.
 */
#include "engine/physics/WheelCollider.h"

#include "engine/scene/Layers.h"
#include "tests/engine/physics/PhysicsTest.h"

namespace engine {
namespace {

struct Wheels : PhysicsTest {
    RigidBody* Car = nullptr;
    WheelCollider* All[4]{};  // front left, front right, rear left, rear right

    void Build(Vector3 at, Quaternion rotation = {1, 0, 0, 0}) {
        SceneObject& car = Empty(at);
        car.GetTransform().SetRotation(rotation);
        auto* hull = car.Add<BoxCollider>();
        hull->SetSize({1.8f, 0.9f, 4.4f});
        // The underside ends up 0.85 - 0.45 = 0.4 above the road, which leaves room for the kerb
        // in a later test.
        hull->SetCentre({0, 0.85f, 0});
        Car = car.Add<RigidBody>();
        Car->SetMass(1500);
        Car->SetCentreOfMass({0, 0.45f, 0});
        Car->SetInertia({2700, 2850, 650});
        for (int i = 0; i < 4; ++i) {
            SceneObject& corner = Empty({0, 0, 0}, &car.GetTransform());
            // Even numbers are left, the first two in front: 3 gives (0.78, 0.55, -1.35), rear
            // right. The axles are therefore 2.7 apart.
            corner.GetTransform().SetLocalPosition({i % 2 == 0 ? -0.78f : 0.78f, 0.55f, i < 2 ? 1.35f : -1.35f});
            corner.GetTransform().SetLocalRotation({1, 0, 0, 0});
            All[i] = corner.Add<WheelCollider>();
            // More grip at the rear, so that in a bend the front slides first and the car doesn't
            // spin round.
            All[i]->SidewaysFriction.ExtremumValue = i < 2 ? 1.0f : 1.2f;
        }
    }
    void Drive(float torque, float brake, float steer) {
        // Rear wheels drive, front wheels steer, and all four brake.
        for (int i = 0; i < 4; ++i) {
            All[i]->MotorTorque = i < 2 ? 0 : torque;
            All[i]->BrakeTorque = brake;
            All[i]->SteerAngle = i < 2 ? steer : 0;
        }
    }
    float Speed() const { return Length(Car->Velocity()); }
};

TEST_F(Wheels, ACarDrivesBrakesAndStands) {
    // [car] ---> 20 m/s ---> |0|
    Floor();
    Build({0, 0.2f, 0});
    Run(3);
    EXPECT_TRUE(Car->IsSleeping());
    EXPECT_NEAR(Car->Position().y, 0, 0.05f);
    Drive(1150, 0, 0);
    float time = 0;
    // The limit on time ends the loop if the car never gets this fast; the check below then fails
    // instead of hanging.
    for (; Speed() < 20 && time < 20; time += 0.02f) Run(0.02f);
    EXPECT_NEAR(time, 4.7f, 0.5f);
    EXPECT_NEAR(Car->Position().x, 0, 0.1f);
    // Turns per minute into speed at the rim: 9.549 is 60 / 2π and 0.35 the wheel's radius. At 20
    // m/s a rolling wheel makes about 546 turns a minute.
    EXPECT_GT(All[2]->Rpm() * 0.35f / 9.549f, 20);  // the driven wheels slip, the others roll
    EXPECT_NEAR(All[0]->Rpm() * 0.35f / 9.549f, 20, 0.5f);
    const float from = Car->Position().z;
    Drive(0, 4000, 0);
    for (time = 0; Speed() > 0.05f && time < 20; time += 0.02f) Run(0.02f);
    // Stopping from 20 m/s within 45 m takes a deceleration of at least 400 / 90, about 4.4 m/s².
    EXPECT_LT(Car->Position().z - from, 45);
    // Stands without trembling.
    Run(0.5f);
    const Vector3 rest = Car->Position();
    for (int i = 0; i < 100; ++i) {
        Run(0.02f);
        // Compared with the first place and not the previous one, so slow creeping is noticed too.
        ASSERT_LT(Length(Car->Position() - rest), 0.001f);
    }
    EXPECT_TRUE(Car->IsSleeping());
    // Then it drives backwards.
    Drive(-600, 0, 0);
    Run(2);
    EXPECT_LT(Car->Velocity().z, -2);
}

TEST_F(Wheels, TurnsWhereItsWheelsPoint) {
    Floor();
    Build({0, 0.1f, 0});
    Run(0.5f);
    Drive(250, 0, 20);
    Run(3);
    // The rate of turn if no tyre slipped: speed times the tangent of the steering angle, divided
    // by the distance between the axles. At 5 m/s that is 5 * 0.364 / 2.7, or 0.67 radians per
    // second. Real tyres slip a little, hence 0.95 of it below.
    const float ideal = Speed() * std::tan(20 / DegreesPerRadian) / 2.7f;
    EXPECT_NEAR(Car->AngularVelocity().y / ideal, 0.95f, 0.08f);  // to the right
    EXPECT_GT(Car->Position().x, 1);
    EXPECT_GT(Car->GetTransform().Up().y, 0.99f);
}

TEST_F(Wheels, AKerbIsHarmless) {
    // [car]--->__/--   15 cm high, slanting at 45 degrees, in ground made of triangles; 30 to 90 km/h
    std::vector<Vector3> points;
    std::vector<std::uint32_t> triangles;
    const Vector2 profile[] = {{-100, 0}, {10, 0}, {10.15f, 0.15f}, {200, 0.15f}};  // z, height
    // Each pair of neighbouring points becomes a strip 300 wide, made of two triangles: flat road,
    // slanting kerb, raised road.
    for (int i = 0; i < 3; ++i) {
        const auto first = static_cast<std::uint32_t>(points.size());
        const Vector2 a = profile[i], b = profile[i + 1];
        points.insert(points.end(), {{-150, a.y, a.x}, {-150, b.y, b.x}, {150, b.y, b.x}, {150, a.y, a.x}});
        // Indices count from the strip's own first corner. The second strip starts at 4 and gives
        // 4, 5, 6 and 4, 6, 7.
        for (const std::uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) triangles.push_back(first + corner);
    }
    auto* street = Empty({0, 0, 0}).Add<MeshCollider>();
    street->SetMesh(points, triangles);
    street->SetCutSize(10);
    for (const float heading : {0.0f, 35.0f})
        for (const float speed : {8.0f, 14.0f, 25.0f}) {
            SCOPED_TRACE(std::to_string(heading) + " degrees, m/s: " + std::to_string(speed));
            // Starts 18 m before the kerb. With a heading of 35 degrees the front wheels climb it
            // one after the other.
            Build({0, 0.05f, -8}, Yaw(heading));
            Witness* witness = Car->Object().Add<Witness>();
            for (WheelCollider* wheel : All) {
                wheel->SuspensionDistance = 0.2f;
                // The turns per minute at which the rim moves at the speed the car is about to
                // get, the reverse of the conversion in the first test: 8 m/s with a radius of
                // 0.35 gives 218.
                wheel->SetRpm(speed * 9.549f / wheel->Radius);
            }
            Run(0.3f);
            Car->SetVelocity(Car->GetTransform().Forward() * speed);
            for (int i = 0; i < 200; ++i) {
                Run(0.02f);
                ASSERT_GT(Car->GetTransform().Up().y, 0.985f);  // 10 degrees
                ASSERT_LT(Car->Position().y, 0.4f);
            }
            // The kerb ends at z = 10.15, so the car has really crossed it and wasn't stopped
            // there.
            EXPECT_GT(Car->Position().z, 12);
            // The witness hears contacts of the car's box. None at all means that only the wheels
            // met the road and the kerb.
            EXPECT_TRUE(witness->Contacts.empty());
            Gone(Car->Object());
        }
}

TEST_F(Wheels, StaysOnASlopeWhenBraked) {
    //      __/
    //   _[car]   15 degrees for ten seconds
    Box({0, 0, 0}, {20, 1, 60}, Pitch(-15));
    Build({0, 0.75f, 0}, Pitch(-15));
    Drive(0, 3000, 0);
    Run(2);
    const Vector3 rest = Car->Position();
    Run(10);
    // Two millimetres in ten seconds: the brakes must hold the car still, not merely slow its
    // sliding.
    EXPECT_LT(Length(Car->Position() - rest), 0.002f);
    Drive(0, 0, 0);
    // Drive only sets values on the wheels, so the test wakes the body itself before expecting it
    // to roll.
    Car->Wake();
    Run(2);
    EXPECT_GT(Length(Car->Position() - rest), 1);
}

// In a van the driver's own leg is above the front wheel.
TEST_F(Wheels, IgnorePeople) {
    Floor();
    // Stands exactly where the front left wheel comes down. If the wheel rested on it, that corner
    // would be lifted and the car would tilt by more than the 0.8 degrees allowed below.
    Box({-0.78f, 0.2f, 1.35f}, Vector3{0.3f}).SetLayer(static_cast<int>(Layer::Ragdoll));
    Build({0, 0.05f, 0});
    Run(2);
    EXPECT_GT(Car->GetTransform().Up().y, 0.9999f);
}

TEST_F(Wheels, ReportsGroundAndAir) {
    Floor();
    Build({0, 3, 0});
    WheelHit hit;
    Run(0.1f);
    // After 0.1 seconds the car has fallen only a few centimetres from its height of 3, so the
    // wheel finds no ground.
    EXPECT_FALSE(All[0]->GetHit(hit));
    Run(3);
    ASSERT_TRUE(All[0]->GetHit(hit));
    // At rest each wheel carries a quarter of the weight, about 3679 newtons.
    EXPECT_NEAR(hit.Force, 1500 * 9.81f / 4, 150);
    EXPECT_NEAR(hit.Normal.y, 1, 1e-3f);
    Vector3 position{0};
    Quaternion rotation{1, 0, 0, 0};
    All[0]->WorldPose(position, rotation);
    EXPECT_NEAR(position.y, 0.35f, 0.02f);  // the wheel is on the road
}

}  // namespace
}  // namespace engine
