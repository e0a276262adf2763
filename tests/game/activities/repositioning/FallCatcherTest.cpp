#include "engine/physics/RigidBody.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Templates.h"
#include "game/city/traffic/driving/CarState.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/units/UnitUtils.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/death/IDeathHandler.h"
#include "game/vehicles/CarConfiguration.h"
#include "game/vehicles/ICarAI.h"
#include "game/vehicles/ICarPool.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"
#include "game/vehicles/damage/VehicleDestroyableObject.h"
#include "tests/game/units/FightTest.h"

namespace game {
namespace {

struct FallCatcherTest : FightTest {
    void SetUp() override {
        FightTest::SetUp();
        std::vector<bool> active;
        const SceneObject* catcher =
            Templates::Read(R"({"name": "Catcher", "active": false, "layer": "UnitDetector", "components": [
                {"$type": "BoxCollider", "IsTrigger": true, "Size": [900, 10, 900]}, {"$type": "FallCatcher"}]})",
                            "test", active)
                .at(0);
        Query::Game()
            .Resolve<IGameObjectFactory>()
            ->Instantiate(*catcher, {0, -40, 0}, {1, 0, 0, 0}, nullptr, true)
            ->SetActive(true);
    }
};

// A mission waiting for this enemy's death would never end.
TEST_F(FallCatcherTest, AnyoneFallingOutOfTheWorldDies) {
    static bool s_isGone = false;
    const Subscription end = thug->DeathHandler()->OnDeathFinished().Subscribe([](IUnit*) { s_isGone = true; });
    UnitUtils::TeleportToAsync(thug, {400, -20, 400}, {1, 0, 0, 0}).Forget();
    Step(240);
    EXPECT_TRUE(thug->State()->IsDead());
    Step(900);
    EXPECT_TRUE(s_isGone);
    EXPECT_FALSE(hero->State()->IsDead());
}

TEST_F(FallCatcherTest, ADriverInTheSeaLosesOnlyHisCar) {
    ICarAI* car = Query::Game().Resolve<ICarPool>()->Retrieve(*Assets::Load<CarConfiguration>("SaloonTraffic"));
    car->Initialize(0);
    IVehicle* vehicle = car->State().CurrentCar;
    Step(5);
    UnitVehicleUtility::SitToVehicle(hero, vehicle, false);
    Step(30);
    ASSERT_EQ(hero->State()->CurrentVehicle(), vehicle);
    car->State().Body->SetPose({400, -20, 400}, {1, 0, 0, 0});
    Step(300);
    EXPECT_FALSE(hero->State()->InVehicle());
    EXPECT_FALSE(hero->State()->IsDead());
    EXPECT_GT(hero->Body()->Position().y, -5);
    EXPECT_TRUE(car->State().Body->Object().Get<VehicleDestroyableObject>()->IsDestroyed());
}

}  // namespace
}  // namespace game
