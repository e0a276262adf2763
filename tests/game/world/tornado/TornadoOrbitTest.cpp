#include "game/world/tornado/TornadoOrbit.h"

#include <gtest/gtest.h>

#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"
#include "game/world/tornado/ITornadoGrabController.h"

namespace game {
namespace {

struct Held final : Lifetime, ITornadoGrabController {
    Event<>& OnHandleDestroy() override { return Gone; }
    Vector3 ObjectPosition() const override { return At; }
    bool ReadyToThrow() const override { return IsReady; }
    void Init(Vector3) override {}
    void Simulate(Vector3 position, float) override { At = position; }
    void Throw(Vector3 direction) override { Thrown = direction; }
    void Dispose() override { ++Disposals; }
    Event<> Gone;
    Vector3 At{0}, Thrown{0};
    bool IsReady = false;
    int Disposals = 0;
};

struct TornadoOrbitTest : testing::Test {
    void TearDown() override { FrameLoop::Reset(); }
    void Step(float seconds) {
        for (TornadoOrbit* orbit : {&Low, &High}) {
            orbit->Move({0, 0, 0}, seconds);
            for (const auto& point : orbit->Points()) point->Simulate(seconds);
        }
    }
    TornadoOrbit Low{{.Radius = 2, .Height = 1, .Speed = 0.1f, .PointsCont = 2, .timeToNextCircle = 1, .timeToDrop = 3},
                     Vector3{0}};
    TornadoOrbit High{{.Radius = 4, .Height = 5, .Speed = 0, .PointsCont = 1, .timeToNextCircle = 1, .timeToDrop = 3},
                      Vector3{0}};
    std::shared_ptr<Held> First = MakeShared<Held>(), Second = MakeShared<Held>();
};

//   High  .      after 1 s: First      after 2 more: thrown
//   Low  F S                 S stays, as there is no room; thrown after 3 s
TEST_F(TornadoOrbitTest, ThingsMoveUpWhereThereIsRoomAndAreThrownInTheEnd) {
    Low.SetNextOrbit(&High);
    Low.Points()[0]->Take(First, 7);
    Low.Points()[1]->Take(Second, 8);
    EXPECT_EQ(Low.FreePoint(), nullptr);
    Step(1);
    EXPECT_EQ(High.Points()[0]->TornadoControllerId(), 7);
    EXPECT_EQ(Low.Points()[1]->TornadoControllerId(), 8);
    Step(1);
    EXPECT_FLOAT_EQ(First->At.y, 5);
    EXPECT_EQ(First->Disposals, 0);
    Step(1);
    EXPECT_EQ(First->Disposals, 1);
    EXPECT_EQ(Second->Disposals, 1);
    EXPECT_NEAR(Length(First->Thrown), 1, 1e-5f);
    EXPECT_GT(First->Thrown.z, 0.99f) << "along the circle, from its right end";
    EXPECT_NE(High.FreePoint(), nullptr);
}

TEST_F(TornadoOrbitTest, DeletedObjectsAreReleasedWithoutAThrow) {
    int told = 0;
    Low.Points()[0]->OnControlledObjectDestroy().Add(
        {First.get(), [&told](TornadoOrbitPoint* point) { told = point->TornadoControllerId(); }});
    Low.Points()[0]->Take(First, 7);
    First->Gone();
    EXPECT_EQ(told, 7);
    EXPECT_EQ(First->Disposals, 1);
    EXPECT_EQ(First->Thrown, Vector3{0});
    Step(5);
    EXPECT_EQ(First->Disposals, 1);
}

}  // namespace
}  // namespace game
