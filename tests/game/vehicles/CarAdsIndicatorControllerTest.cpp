#include "game/vehicles/CarAdsIndicatorController.h"

#include <gtest/gtest.h>

#include "engine/loop/FrameLoop.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Templates.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/VehicleIndicatorsService.h"
#include "game/vehicles/VehicleSettings.h"
#include "game/vehicles/seats/VehicleSeatSystem.h"
#include "tests/game/units/TestUnit.h"

namespace game {
namespace {

struct Signs : IVehicleConfiguration {
    const SceneObject* VehicleWorldSpaceIndicatorPrefab() const override {
        return &Templates::Load("VehicleIndicator");
    }
    float IndicatorOffset() const override { return 2; }
};
struct Garage : IVehicleAvailableService {
    bool CheckFreeCar(const IVehicle*) const override { return IsAvailable; }
    void AddAvailableCar(IVehicle*) override { IsAvailable = true; }
    void RemoveAvailableCar(IVehicle*) override { IsAvailable = false; }
    bool IsAvailable = false;
};

struct CarAdsIndicatorControllerTest : testing::Test {
    void TearDown() override { FrameLoop::Reset(); }
    CarVehicleController& Park() {
        std::vector<bool> wasActive;
        SceneObject* car = Templates::Read(
            R"([{"name": "Car", "template": "SaloonCar", "components": [
                {"$type": "CarVehicleController", "IsFree": false}, {"$type": "CarAdsIndicatorController"}]}])",
            "test", wasActive)[0];
        car->Get<CarAdsIndicatorController>()->Construct(&Indicators, &Available);
        car->SetActive(true);
        for (int i = 0; i < 20; ++i) FrameLoop::Step(1 / 60.0f);
        return *car->Get<CarVehicleController>();
    }
    static int CountSigns(const CarVehicleController& car) {
        return static_cast<int>(car.Object().GetAllInChildren<VehicleWorldSpaceIndicator>().size());
    }
    static bool IsFrozen(const CarVehicleController& car) { return car.Rigidbody()->Constraints() == FreezeAll; }

    Signs Configuration;
    VehicleIndicatorsService Indicators{&Configuration};
    Garage Available;
};

TEST_F(CarAdsIndicatorControllerTest, ALockedCarStandsFrozenUnderItsSignUntilSomebodyDrives) {
    CarVehicleController& car = Park();
    EXPECT_EQ(CountSigns(car), 1);
    EXPECT_TRUE(IsFrozen(car));
    Indicators.SpawnWorldSpaceIndicator(&car, Vector3{1});
    EXPECT_EQ(CountSigns(car), 1);

    car.VehicleSeatSystem()->GetDriverPlace()->TakePlace(MakeTestUnit(false));
    EXPECT_EQ(CountSigns(car), 0);
    EXPECT_FALSE(IsFrozen(car));

    Available.IsAvailable = true;  // only this once
    car.Restore();
    EXPECT_EQ(CountSigns(car), 1);
    EXPECT_TRUE(IsFrozen(car));
}

TEST_F(CarAdsIndicatorControllerTest, AnObtainedCarIsLikeAnyOther) {
    Available.IsAvailable = true;
    CarVehicleController& car = Park();
    EXPECT_EQ(CountSigns(car), 0);
    EXPECT_FALSE(IsFrozen(car));
}

}  // namespace
}  // namespace game
