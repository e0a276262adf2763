#include "engine/physics/RigidBody.h"
#include "game/vehicles/simulation/AIControls.h"
#include "game/vehicles/simulation/BikeController.h"
#include "game/vehicles/simulation/TrailerController.h"
#include "game/vehicles/simulation/Wheel.h"
#include "tests/game/vehicles/CarFixture.h"

namespace game {
namespace {

AIPath* Lay(std::initializer_list<Vector3> places, bool isLoop, const BaseAIConfigAsset* config = nullptr) {
    SceneObject* object = SceneObject::Create("Path", nullptr, false);
    auto* path = object->Add<AIPath>();
    path->LoopedPath = isLoop;
    path->AIConfigAsset = config;
    for (Vector3 place : places) {
        Transform& marker = SceneObject::Create("Waypoint", &object->GetTransform())->GetTransform();
        marker.SetPosition(place);
        path->Waypoints.push_back({&marker, 2, 2, 12});
    }
    object->SetActive(true);
    return path;
}

struct ComputerDriverTest : CarTest {
    template <class Driver> Driver& Seat(CarVehicleController& car) {
        auto* driver = car.Object().Add<Driver>();
        Wait(0.1f);
        return *driver;
    }
};

TEST_F(ComputerDriverTest, APathGoesThroughItsMarkers) {
    const AIPath* loop = Lay({{0, 0, 0}, {30, 0, 0}, {30, 0, 40}}, true);
    EXPECT_FLOAT_EQ(loop->Length(), 120);
    const AIPath* way = Lay({{0, 0, 0}, {30, 0, 0}, {30, 0, 40}}, false);
    EXPECT_FLOAT_EQ(way->Length(), 70);
    const struct {
        const AIPath* Path;
        float Distance;
        Vector3 Place;
    } cases[] = {{loop, 0, {0, 0, 0}},  {loop, 30, {30, 0, 0}}, {loop, 120, {0, 0, 0}}, {loop, 190, {30, 0, 40}},
                 {way, 30, {30, 0, 0}}, {way, 70, {30, 0, 40}}, {way, 500, {30, 0, 40}}};
    for (const auto& [path, distance, place] : cases) {
        EXPECT_NEAR(Distance(path->GetRoutePoint(distance).Position, place), 0, 0.01f) << distance;
    }
}

TEST_F(ComputerDriverTest, DrivesLapsAndStopsAtTheEndOfAPath) {
    const RaceAIConfigAsset config;
    for (bool isLoop : {true, false}) {
        CarVehicleController& car = Drive("SaloonCar");
        const AIPath* path = Lay({{0, 0, 0}, {0, 0, 60}, {60, 0, 60}, {60, 0, 0}}, isLoop, &config);
        auto& driver = Seat<RaceAIControl>(car);
        float farthest = 0;  // from the line
        for (int i = 0; i < 60 * 60 && driver.ProgressDistance() < path->Length(); ++i) {
            FrameLoop::Step(1 / 60.0f);
            farthest =
                std::max(farthest, Distance(path->GetRoutePoint(driver.ProgressDistance()).Position, car.Position()));
        }
        EXPECT_GE(driver.ProgressDistance(), path->Length());
        EXPECT_LT(farthest, 8);
        Wait(6);
        EXPECT_EQ(car.Speed() > 1, isLoop);
        FrameLoop::Reset();
    }
}

TEST_F(ComputerDriverTest, BacksAwayFromAWall) {
    const RaceAIConfigAsset config;
    CarVehicleController& car = Drive("SaloonCar");
    SceneObject* wall = SceneObject::Create("Wall", nullptr, false);
    wall->SetLayer(static_cast<int>(Layer::Environment));
    wall->Add<BoxCollider>()->SetSize({40, 6, 1});
    wall->GetTransform().SetPosition({0, 3, 8});
    wall->SetActive(true);
    Lay({{0, 0, 0}, {0, 0, 100}}, false, &config);
    auto& driver = Seat<RaceAIControl>(car);
    for (int i = 0; i < 60 * 10 && !driver.IsReversing(); ++i) FrameLoop::Step(1 / 60.0f);
    ASSERT_TRUE(driver.IsReversing());
    const float stuckAt = car.Position().z;
    Wait(2);
    EXPECT_LT(car.Position().z, stuckAt - 1);
}

TEST_F(ComputerDriverTest, ATrailerFollowsItsCarUntilReleased) {
    CarVehicleController& car = Drive("SaloonCar");
    const auto hitch = [](SceneObject& of, Vector3 place) {
        Transform& hitch = SceneObject::Create("Hitch", &of.GetTransform())->GetTransform();
        hitch.SetLocalPosition(place);
        return &hitch;
    };
    car.Drive()->TrailerConnectorPosition = hitch(car.Object(), {0, 0.5f, -2.6f});
    SceneObject* object = SceneObject::Create("Trailer", nullptr, false);
    object->Add<RigidBody>()->SetMass(300);
    auto* box = object->Add<BoxCollider>();
    box->SetSize({1.5f, 0.8f, 2});
    box->SetFriction(0);
    auto* trailer = object->Add<TrailerController>();
    trailer->TrailerSupportObject = hitch(*object, {0, 0, 0});
    trailer->TrailerConnectorPosition = hitch(*object, {0, 0, 1.6f});
    trailer->ConnectedSupportPosition = {0, 0.3f, 0};
    object->GetTransform().SetPosition({0, 0.45f, -4.6f});
    object->SetActive(true);
    struct Steps : Component {
        Ref<TrailerController> Of;

    protected:
        void OnFixedUpdate() override { Of->UpdatePhysics(true, Clock::Delta()); }
    };
    SceneObject::Create("Steps")->Add<Steps>()->Of = trailer;
    trailer->ConnectVehicle(car.Drive());
    Wait(4);
    EXPECT_NEAR(trailer->TrailerSupportObject->LocalPosition().y, 0.3f, 0.001f);
    Reach(car, 30);
    const auto gap = [&] {
        return Distance(trailer->TrailerConnectorPosition->Position(),
                        car.Drive()->TrailerConnectorPosition->Position());
    };
    EXPECT_LT(gap(), 0.3f);
    trailer->ConnectVehicle(nullptr);
    Wait(2);
    EXPECT_GT(gap(), 3);
}

struct BikeTest : CarTest {
    BikeController& Ride() {
        LayGround();
        SceneObject* object = SceneObject::Create("Bike", nullptr, false);
        object->Add<RigidBody>()->SetMass(200);
        auto* box = object->Add<BoxCollider>();
        box->SetSize({0.4f, 0.6f, 1.2f});
        box->SetCentre({0, 0.8f, 0});
        auto* bike = object->Add<BikeController>();
        const auto part = [object](const char* name, Vector3 place) {
            Transform& part = SceneObject::Create(name, &object->GetTransform())->GetTransform();
            part.SetLocalPosition(place);
            return &part;
        };
        for (float z : {0.75f, -0.75f}) {
            SceneObject& wheel = part("Wheel", {0, 0.35f, z})->Object();
            auto* collider = wheel.Add<WheelCollider>();
            collider->SuspensionDistance = 0.1f;
            collider->Spring = 20000;
            collider->Damper = 1500;
            bike->DriveReceivers.emplace_back(wheel.Add<Wheel>());
        }
        bike->COM = part("COM", {0, 0.4f, 0});
        bike->FrontComPosition = part("Front", {0, 0.4f, 0.3f});
        bike->RearComPosition = part("Rear", {0, 0.4f, -0.3f});
        bike->Handlebar = part("Handlebar", {0, 1, 0.5f});
        bike->FrontFork = part("FrontFork", {0, 0.7f, 0.6f});
        bike->RearFork = part("RearFork", {0, 0.5f, -0.2f});
        bike->Bike.SpeedRollAngle = AnimationCurve::Linear(0, 0, 10, 30);
        bike->Bike.RollAngualrLimit = AnimationCurve::Linear(0, 0, 30, 4);
        object->GetTransform().SetPosition({0, 0.1f, 0});
        object->SetActive(true);
        struct Steps : Component {
            Ref<BikeController> Of;

        protected:
            void OnFixedUpdate() override { Of->UpdatePhysics(true, Clock::Delta()); }
            void OnUpdate() override { Of->UpdateView(Clock::Delta()); }
        };
        SceneObject::Create("Steps")->Add<Steps>()->Of = bike;
        Wait(1);
        return *bike;
    }
    static float LeanOf(const BikeController& bike) {
        const Quaternion rotation = bike.Rotation();
        return SignedAngle({0, 1, 0}, rotation * Vector3{0, 1, 0}, rotation * Vector3{0, 0, 1});
    }
};

TEST_F(BikeTest, StandsAndLeansIntoBends) {
    BikeController& bike = Ride();
    EXPECT_NEAR(LeanOf(bike), 0, 3);
    bike.RB().SetVelocity({0, 0, 9});
    bike.ChangableControl().SetHorizontal(1);
    Wait(0.7f);
    EXPECT_LT(LeanOf(bike), -10);
    EXPECT_FALSE(bike.InCrash());
}

TEST_F(BikeTest, ThrowsItsRiderOffWhenItHitsSomething) {
    BikeController& bike = Ride();
    int crashes = 0;
    bike.OnCrashAction().Add({&bike, [&crashes] { ++crashes; }});
    bike.RB().SetVelocity({0, 0, 9});
    Wait(0.1f);
    EXPECT_EQ(crashes, 0);
    bike.RB().SetVelocity({0, 0, -3});  // as if by a wall
    Wait(0.3f);
    EXPECT_EQ(crashes, 1);
    EXPECT_TRUE(bike.BlockControl());
    bike.ResetVehicle();
    EXPECT_FALSE(bike.InCrash());
    EXPECT_FALSE(bike.BlockControl());
}

}  // namespace
}  // namespace game
