#include <gtest/gtest.h>

#include "engine/loop/FrameLoop.h"
#include "game/Features/Crime/Crime.h"
#include "game/Features/Crime/CrimeConfigSet.h"
#include "game/Features/Crime/CrimeObserver.h"
#include "game/Features/Crime/CrimeRepository.h"
#include "game/Features/Crime/CrimeStarsSystem.h"
#include "game/Features/GameEventTrack/IGameEventTrackSystem.h"
#include "game/Units/CoreUnit/IUnit.h"

namespace {

using namespace game;

struct NoTracking final : IGameEventTrackSystem {
    void PlayerAttacked(const std::string&) override {}
    void TargetImpacted(const std::string&, const std::string&, float) override {}
    void CrimeCommited(CrimeType, float, Vector3) override {}
    void ItemCollected(const std::string&, int) override {}
    void ShootButtonPressed(float, const std::string&) override {}
    void CityCashFlow(const std::string&, int, const std::string&) override {}
};
struct MindsAll final : ICrimeDetectionResolver {
    bool CanPoliceIgnore(ICrime&, bool) const override { return false; }
};

class CrimeTest : public testing::Test {
protected:
    CrimeTest() {
        _config.Items = {{CrimeType::Shoot, 4}, {CrimeType::KillNPC | CrimeType::Explosion, 12}};
        _config.SeverityToRadius = 5;
        _config.SeverityDecreaseSpeed = 1;
        _config.crimeForInstantStar = {CrimeType::KillNPC};
        _config.crimeForStars = {10, 30, 60};
        _config.delayToRemoveStars = {20, 30};
        _stars.Initialize();
    }
    ~CrimeTest() override {
        _stars.Dispose();
        _crimes.Dispose();
        FrameLoop::Reset();
    }
    void Happens(CrimeType type, int target) {
        Crime* crime = Crime::Spawn(type, &_config);
        crime->Setup(nullptr, std::make_shared<StaticCrimePosition>(Vector3{0}), target);
        _crimes.RegisterCrime(crime);
    }
    void Pass(float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.1f) {
            FrameLoop::Step(0.1f);
            _crimes.Tick();
        }
    }

    CrimeConfigSet _config;
    NoTracking _tracking;
    MindsAll _resolver;
    CrimeRepository _crimes{&_tracking};
    CrimeStarsSystem _stars{&_crimes, &_resolver, &_config};
};

TEST_F(CrimeTest, ARepeatedCrimeCountsOnceUntilItIsForgotten) {
    Happens(CrimeType::Shoot, 1);
    Happens(CrimeType::Shoot, 1);
    EXPECT_EQ(_stars.TotalCrimeAmount().Value(), 4);
    EXPECT_EQ(_crimes.Crimes().size(), 1u);
    Pass(4.5f);
    EXPECT_TRUE(_crimes.Crimes().empty());
    Happens(CrimeType::Shoot, 1);
    EXPECT_EQ(_stars.TotalCrimeAmount().Value(), 8);
    EXPECT_EQ(_stars.CurrentStarsAmount().Value(), 0);
}

TEST_F(CrimeTest, TheFirstStarComesAtOnceForAMurderAndAllGoTogether) {
    Happens(CrimeType::Shoot, 1);
    Happens(CrimeType::KillNPC, 2);
    EXPECT_EQ(_stars.TotalCrimeAmount().Value(), 14);  // the threshold was added, not set
    EXPECT_EQ(_stars.CurrentStarsAmount().Value(), 1);
    Happens(CrimeType::KillNPC, 3);
    Happens(CrimeType::KillNPC, 4);
    EXPECT_EQ(_stars.CurrentStarsAmount().Value(), 2);
    Pass(25);
    _stars.CriminalDetected();  // the police see him: the wait begins anew
    Pass(25);
    EXPECT_EQ(_stars.CurrentStarsAmount().Value(), 2);
    Pass(6);
    EXPECT_EQ(_stars.CurrentStarsAmount().Value(), 0);
    EXPECT_EQ(_stars.TotalCrimeAmount().Value(), 0);
}

TEST_F(CrimeTest, NothingIsRegisteredWhileSomebodyBlocksIt) {
    _crimes.BlockCrimeRegistration("SafeHouse");
    _crimes.BlockCrimeRegistration("Mission");
    _crimes.UnblockCrimeRegistration("SafeHouse");
    Happens(CrimeType::Shoot, 1);
    EXPECT_TRUE(_crimes.Crimes().empty());
    _crimes.UnblockCrimeRegistration("Mission");
    Happens(CrimeType::Shoot, 1);
    EXPECT_EQ(_crimes.Crimes().size(), 1u);
}

TEST_F(CrimeTest, ABulletFrightensAlongItsWay) {
    EXPECT_EQ(CrimeObserver::GetTrajectoryPositions({0, 0, 0}, {0, 0, 12}), std::vector{Vector3(0, 0, 6)});
    const auto points = CrimeObserver::GetTrajectoryPositions({0, 0, 0}, {0, 0, 30});
    EXPECT_EQ(points, (std::vector{Vector3(0, 0, 30), Vector3(0, 0, 20), Vector3(0, 0, 10)}));
    EXPECT_EQ(CrimeObserver::GetTrajectoryPositions({0, 0, 0}, {0, 0, 500}).size(), 10u);
}

}  // namespace
