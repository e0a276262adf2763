#include "game/city/traffic/CarTrafficService.h"

#include <gtest/gtest.h>

#include "game/city/traffic/CarTrafficConfigurations.h"
#include "game/city/traffic/RoadsSystemService.h"
#include "game/city/traffic/driving/CarState.h"
#include "game/city/traffic/driving/CarStates.h"
#include "game/common/grid/ISpawnAreaSegment.h"
#include "game/common/time/IDayNightCycle.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"
#include "game/vehicles/ICarPool.h"
#include "tests/game/fakes/StandingCar.h"

namespace game {
namespace {

struct Street : IRoadSystem {
    Street() {
        _road.points = {{{0, 0, 0}}, {{0, 0, 100}}};
        _road.CalculateDistanceAndDirections();
        _road.Initialize();
    }
    std::span<const Road> Roads() const override { return {&_road, 1}; }
    std::span<const Intersection> Intersections() const override { return {}; }
    const Intersection* GetOutIntersection(const RoadContext&) const override { return nullptr; }

private:
    Road _road;
};
struct Noon : IDayNightCycle {
    IReadOnlyReactiveProperty<float>& NormalizedTime() override { return _time; }
    float TimeScale() const override { return 1; }
    void SetTimeScale(float) override {}
    void SetNormalizedTime(float) override {}

private:
    ReactiveProperty<float> _time{0.5f};
};
struct NoCrime : ICrimeStarsSystem {
    IReadOnlyReactiveProperty<int>& CurrentStarsAmount() override { return _stars; }
    IReadOnlyReactiveProperty<float>& TotalCrimeAmount() override { return _crime; }
    void CriminalDetected() override {}
    void CriminalMet() override {}
    bool IsCriminalMet() const override { return false; }
    float LastNoticeTime() override { return 0; }
    void Reset() override {}

private:
    ReactiveProperty<int> _stars{0};
    ReactiveProperty<float> _crime{0};
};

struct Pool : Lifetime, ICarPool {
    Event<ICarAI*>& OnCarRetrieve() override { return _event; }
    Task<> Prewarm(const CarConfiguration&, int) override { return Nothing(); }
    ICarAI* Retrieve(const CarConfiguration&) override {
        return _cars.emplace_back(std::make_unique<StandingCar>()).get();
    }
    ICarAI* Retrieve(const CarConfiguration& kind, Vector3, Quaternion) override { return Retrieve(kind); }
    void Return(ICarAI*) override { ++Returned; }
    bool IsFree(const CarConfiguration&) const override { return false; }
    bool HasMany(const CarConfiguration&) const override { return false; }
    int Returned = 0;

private:
    Task<> Nothing() { co_return; }
    std::vector<std::unique_ptr<StandingCar>> _cars;
    Event<ICarAI*> _event;
};

struct CarTrafficServiceTest : testing::Test {
    CarTrafficServiceTest() {
        Roads.ActivateRoads(&_street);
        Configurations.carsByTimeOfDay = {{0, 24, {&_kind}}};
        Configurations.spawnOnRoadsideChance = -1;  // never
    }
    ICarAI* Spawn(float from, float to, int lane = 0) {
        auto segment = std::make_shared<CarSpawnAreaSegment>();
        segment->Lane = lane;
        segment->ForwardDirection = true;
        segment->SpawnSegment = {from, to};
        const std::vector<std::shared_ptr<ISpawnAreaSegment>> segments{segment};
        return Traffic.TrySpawnTrafficCar(segments, false);
    }

    RoadsSystemService Roads;
    Pool Cars;
    CarTrafficConfigurations Configurations;

private:
    Street _street;
    Noon _noon;
    NoCrime _noCrime;
    CarConfiguration _kind;

public:
    CarTrafficService Traffic{&Roads, &Cars, &_noon, &_noCrime, &Configurations};
};

// 0 ---- [31..45] too close behind the car ---- [45..70] the car would hit the new one ---- 76 no room to stop ---- 100
TEST_F(CarTrafficServiceTest, CarsKeepRoomBetweenThem) {
    ASSERT_NE(Spawn(45, 45), nullptr);
    EXPECT_EQ(Spawn(31.1f, 31.1f), nullptr);
    EXPECT_EQ(Spawn(69.9f, 69.9f), nullptr);
    EXPECT_EQ(Spawn(76.1f, 76.1f), nullptr);
    EXPECT_NE(Spawn(30.9f, 30.9f), nullptr);
    EXPECT_NE(Spawn(70.1f, 70.1f), nullptr);
}

TEST_F(CarTrafficServiceTest, OnlyParkedCarsStartAtTheRoadside) {
    EXPECT_EQ(Spawn(20, 20, 1), nullptr);
    Configurations.spawnOnRoadsideChance = 100;
    EXPECT_EQ(Spawn(50, 50, 0), nullptr);
    ICarAI* parked = Spawn(20, 20, 1);
    ASSERT_NE(parked, nullptr);
    EXPECT_EQ(parked->State().Velocity(), 0);
}

TEST_F(CarTrafficServiceTest, NobodyParksWhereTheKerbIsKeptFree) {
    Configurations.spawnOnRoadsideChance = 100;
    Traffic.KeepKerbFree({0, 0, 50}, 10);
    EXPECT_EQ(Spawn(50, 50, 1), nullptr);
    EXPECT_NE(Spawn(70, 70, 1), nullptr);
}

TEST_F(CarTrafficServiceTest, ParkedCarsLeaveRoomForTraffic) {
    Configurations.spawnOnRoadsideChance = 99;  // always
    EXPECT_NE(Spawn(10, 10, 1), nullptr);
    EXPECT_EQ(Spawn(30, 30, 1), nullptr) << "all of them would be parked";
    EXPECT_NE(Spawn(30, 30, 0), nullptr);
    EXPECT_NE(Spawn(50, 50, 1), nullptr);
}

TEST_F(CarTrafficServiceTest, AStopAreaIsClearedAndStaysEmpty) {
    Spawn(20, 20);
    Spawn(60, 60);
    Traffic.AddStopArea({0, 0, 20}, 10);
    EXPECT_EQ(Traffic.TrafficCars().size(), 1u);
    EXPECT_EQ(Cars.Returned, 1);
    EXPECT_EQ(Spawn(20, 20), nullptr);
    Traffic.AddStopArea({0, 0, 60}, 10);
    Traffic.RemoveStopArea({0, 0, 20}, 10);
    EXPECT_NE(Spawn(20, 20), nullptr);
    EXPECT_EQ(Spawn(60, 60), nullptr) << "another area, which somebody else closed";
    Traffic.ClearStopAreas();
    EXPECT_NE(Spawn(60, 60), nullptr);
}

// -- the lane ends at 100 --( 105 )--
TEST_F(CarTrafficServiceTest, DriversKnowALaneThatIsClosedEvenAtItsEnd) {
    const RoadContext lane{Roads.GetRoad(0), true, 0};
    Traffic.AddStopArea({0, 0, 105}, 4);
    EXPECT_FALSE(Traffic.IsClosed(lane)) << "only the crossing behind it";
    Traffic.AddStopArea({0, 0, 105}, 10);
    EXPECT_TRUE(Traffic.IsClosed(lane));
}

TEST_F(CarTrafficServiceTest, LockingEmptiesTheStreets) {
    Spawn(20, 20);
    Traffic.LockSpawnCars(true);
    EXPECT_TRUE(Traffic.TrafficCars().empty());
    EXPECT_EQ(Spawn(20, 20), nullptr);
    Traffic.LockSpawnCars(false);
    EXPECT_NE(Spawn(20, 20), nullptr);
}

TEST_F(CarTrafficServiceTest, ACarStartsInTheDirectionOfItsLaneEvenAtTheEnd) {
    const CarConfiguration kind;
    for (const float z : {60.0f, 2.0f, 0.0f}) {
        StandingCar car;
        car.State().InitialPosition = {-2, 0, z};
        car.Initialize({Roads.GetRoad(0), false, 0}, 0);
        InitializeCarState(car.State(), kind, Roads, Traffic).Enter();
        EXPECT_LT(car.State().CurrentCar->Forward().z, -0.9f) << z << " m before the end";
    }
}

}  // namespace
}  // namespace game
