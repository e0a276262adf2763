#include <cmath>

#include "engine/physics/RigidBody.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/UnitAgent.h"
#include "game/units/minds/WorldStateUtility.h"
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
    const auto aside = [&] { return std::abs(student->Body()->Position().x - place.x); };
    const auto avoids = [&] {
        const BaseGoal* goal = student->NpcController()->GetAgent()->CurrentGoal();
        return goal != nullptr && goal->Name() == "AvoidCar";
    };
    const auto approach = [&](int steps) {  // the car keeps coming, but never arrives
        for (int i = 0; i < steps && !avoids(); ++i) {
            car->Get<RigidBody>()->SetPosition(before);
            car->Get<RigidBody>()->SetVelocity({0, 0, 8});
            Step(1);
        }
    };
    approach(120);
    EXPECT_LT(aside(), 0.1f) << "whoever has no will of his own stays, such as people in scenes";
    student->NpcController()->SetEnableAI(true);
    approach(300);
    ASSERT_TRUE(avoids());
    car->Get<RigidBody>()->SetVelocity(Vector3{0});
    Step(50);
    EXPECT_GT(aside(), 1.2f) << "half a car's width and his own";
    Step(60);
    EXPECT_FALSE(avoids());

    // At the wheel he minds nobody coming up behind him.
    SceneObject* own = Templates::Make("SaloonCar", nullptr, false);
    own->GetTransform().SetPosition(place);
    own->SetActive(true);
    UnitVehicleUtility::SitToVehicle(student, own->Get<IVehicle>(), false);
    for (int i = 0; i < 120; ++i) {
        approach(1);
        EXPECT_FALSE(
            student->NpcController()->GetAgent()->Memory().GetWorldState().Is(WorldStateUtility::IsInWayOfCar, true));
    }
}

}  // namespace
}  // namespace game
