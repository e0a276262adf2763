#include <cmath>

#include "engine/physics/RigidBody.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"
#include "game/units/body/IUnitBody.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"
#include "tests/game/units/FightTest.h"

namespace game {
namespace {

//   [hero's car] --->   student      he runs aside, and then does what he likes again
TEST_F(FightTest, PassersByRunOutOfTheWayOfTheHerosCar) {
    IUnit* student = Spawn("Student", NpcRole::Neutral);
    const Vector3 place = student->Body()->Position(), before = place - Vector3{0, 0, 10};
    SceneObject* car = Templates::Make("SaloonCar", nullptr, false);
    car->GetTransform().SetPosition(before);
    car->SetActive(true);
    UnitVehicleUtility::SitToVehicle(hero, car->Get<IVehicle>(), false);
    Step(30);
    ASSERT_TRUE(hero->State()->InVehicle());
    const auto runsAside = [&] {  // not just strolls
        return std::abs(student->Body()->Position().x - place.x) > 1.5f && !student->NpcController()->EnableAI();
    };
    const auto approach = [&](float speed) {  // the car keeps coming, but never arrives
        for (int i = 0; i < 300 && !runsAside(); ++i) {
            car->Get<RigidBody>()->SetPosition(before);
            car->Get<RigidBody>()->SetVelocity({0, 0, speed});
            Step(1);
        }
    };
    approach(8);
    EXPECT_FALSE(runsAside()) << "whoever has no will of his own stays, such as people in scenes";
    student->NpcController()->SetEnableAI(true);
    approach(8);
    EXPECT_TRUE(runsAside());
    car->Get<RigidBody>()->SetVelocity(Vector3{0});
    Step(60);
    EXPECT_TRUE(student->NpcController()->EnableAI());
}

}  // namespace
}  // namespace game
