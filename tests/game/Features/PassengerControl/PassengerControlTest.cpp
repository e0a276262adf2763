#include "engine/base/Geometry.h"
#include "engine/scene/Scene.h"
#include "game/DefaultUtils/SignalBus.h"
#include "game/Features/PassengerControl/IPassengerControlModule.h"
#include "game/Features/PassengerControl/VehicleTheftSignal.h"
#include "game/GameServices/Signals/Signals.h"
#include "game/Mervax/GamePlay/CarController.h"
#include "game/Other/DestroyableUtility.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/CoreUnit/Unit.h"
#include "game/Units/CoreUnit/VehicleDetector/UnitVehicleUtility.h"
#include "game/Units/DestroyableObjects/VehicleDestroyableObject.h"
#include "game/Units/Player/IPlayerProvider.h"
#include "game/Vehicles/CarVehicleController.h"
#include "game/Vehicles/IVehicleSeatSystem.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

struct PassengerControlTest : WholeGameTest, Lifetime {
    void SetUp() override {
        WholeGameTest::SetUp();
        seats = Query::Game().Resolve<IPassengerControlModule>();
        hero = Query::Game().Resolve<IPlayerProvider>()->Player();
        for (Unit* unit : Scene::FindAll<Unit>()) {
            if (!unit->IsPlayer() && unit->HasAnimator()) others.push_back(unit);
        }
        for (CarVehicleController* one : Scene::FindAll<CarVehicleController>()) {
            if (one->VehicleName() == "Saloon") car = one;
        }
        Query::Game().Resolve<SignalBus>()->Subscribe<VehicleTheftSignal>(
            {this, [this](const VehicleTheftSignal& signal) { thefts.push_back(signal); }});
        ASSERT_GE(others.size(), 2u);
        ASSERT_NE(car, nullptr);
    }
    bool Sit(IUnit* unit, bool maySteal = false) {
        IVehicleSeatPlace* seat = seats->TryGetSeat(car, unit, maySteal);
        if (seat == nullptr) return false;
        seats->TryTakeVehicleSeat(car, unit, seat, {}).Forget();
        Step(3);
        return true;
    }
    IPassengerControlModule* seats = nullptr;
    IUnit* hero = nullptr;
    std::vector<IUnit*> others;
    CarVehicleController* car = nullptr;
    std::vector<VehicleTheftSignal> thefts;
};

TEST_F(PassengerControlTest, TheHeroPullsTheDriverOut) {
    IVehicleSeatSystem& places = *car->VehicleSeatSystem();
    ASSERT_TRUE(Sit(others[0]));
    EXPECT_EQ(places.Driver(), others[0]);
    EXPECT_TRUE(car->IsSleeping()) << "only the traffic starts a car for others";
    EXPECT_TRUE(car->Drive()->IsSimplify());
    ASSERT_TRUE(Sit(others[1]));
    EXPECT_EQ(places.Driver(), others[0]) << "the second one sits beside";
    EXPECT_EQ(seats->TryGetSeat(car, hero, false), places.GetDriverPlace());
    EXPECT_TRUE(thefts.empty());

    ASSERT_TRUE(Sit(hero));
    EXPECT_EQ(places.Driver(), hero);
    EXPECT_FALSE(car->Drive()->IsSimplify());
    EXPECT_FALSE(car->IsSleeping());
    ASSERT_EQ(thefts.size(), 1u);
    EXPECT_EQ(thefts[0].Thief, hero);
    EXPECT_EQ(thefts[0].Driver, others[0]);
    EXPECT_EQ(others[0]->State()->CurrentVehicle(), nullptr);
    EXPECT_GT(Distance(others[0]->Body()->Position(), car->Position()), 1);
    EXPECT_EQ(seats->TryGetSeat(car, others[0], false), nullptr) << "it is full";
    EXPECT_NE(seats->TryGetSeat(car, others[0], true), nullptr);

    EXPECT_TRUE(UnitVehicleUtility::TryLeaveVehicle(hero));
    Step(3);
    EXPECT_TRUE(car->Drive()->IsSimplify());
    EXPECT_TRUE(car->IsSleeping());
    EXPECT_FALSE(places.HasDriver());
}

TEST_F(PassengerControlTest, NobodySurvivesInACarThatBlowsUp) {
    auto& wreck = *car->Object().Get<VehicleDestroyableObject>();
    int explosions = 0;
    Query::Game().Resolve<SignalBus>()->Subscribe<CarExplosionSignal>(
        {this, [&explosions](const CarExplosionSignal&) { ++explosions; }});
    ASSERT_TRUE(Sit(hero));
    ASSERT_TRUE(Sit(others[0]));
    wreck.TakeHit(DestroyableUtility::ConstructDamage(nullptr, wreck.MaxHealth() / 2));
    Step(5);
    EXPECT_TRUE(car->CanDrive());
    EXPECT_FALSE(hero->State()->IsDead());
    wreck.TakeHit(DestroyableUtility::ConstructDamage(nullptr, wreck.MaxHealth()));
    Step(60);
    EXPECT_EQ(explosions, 1);
    EXPECT_FALSE(car->CanDrive());
    EXPECT_TRUE(hero->State()->IsDead());
    EXPECT_TRUE(others[0]->State()->IsDead());
    wreck.Restore();
    EXPECT_TRUE(car->CanDrive());
    EXPECT_EQ(wreck.CurrentHealth(), wreck.MaxHealth());
}

}  // namespace
}  // namespace game
