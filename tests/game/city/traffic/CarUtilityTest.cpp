#include "game/city/traffic/CarUtility.h"

#include <gtest/gtest.h>

#include "engine/loop/FrameLoop.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "tests/game/fakes/TestVehicle.h"

namespace game {
namespace {

struct ParkedCar : TestVehicle {
    RigidBody* Rigidbody() const override { return Object().Get<RigidBody>(); }
};

struct CarUtilityTest : testing::Test {
    void TearDown() override { FrameLoop::Reset(); }
    static SceneObject* Build(Layer layer, Vector3 place, Vector3 size) {
        SceneObject* thing = SceneObject::Create("Thing", nullptr, false);
        thing->SetLayer(static_cast<int>(layer));
        thing->GetTransform().SetPosition(place);
        thing->Add<BoxCollider>()->SetSize(size);
        if (layer == Layer::Car) thing->Add<RigidBody>()->SetKinematic(true);
        thing->SetActive(true);
        return thing;
    }
};

//          [parked]-->
//  |house| [parked]-->
TEST_F(CarUtilityTest, ACarFindsRoomBesideAParkedOne) {
    Build(Layer::Car, {0, 1, 0}, {1.8f, 1.4f, 4.6f});
    const auto* car = Build(Layer::Car, {50, 1, 0}, {1.8f, 1.4f, 4.6f})->Add<ParkedCar>();
    const Quaternion ahead{1, 0, 0, 0};
    EXPECT_EQ(CarUtility::FindRoom(*car, {3, 0, 0}, ahead), Vector3(3, 0, 0)) << "nobody is there";
    const float behind = CarUtility::FindRoom(*car, Vector3{0}, ahead).z;
    EXPECT_LT(behind, -5);
    EXPECT_GT(behind, -8);
    Build(Layer::Environment, {0, 5, -15}, {20, 10, 20});
    EXPECT_GT(CarUtility::FindRoom(*car, Vector3{0}, ahead).z, 5);
}

}  // namespace
}  // namespace game
