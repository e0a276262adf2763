#include "game/units/detectors/UnitDetectorArea.h"

#include <gtest/gtest.h>

namespace game {
namespace {

struct Action : IUnitDetectorAreaAction {
    Action(int& runs, bool starts) : Runs(runs), Starts(starts) {}
    bool TryStart(IUnit*) const override {
        ++Runs;
        return Starts;
    }
    int& Runs;
    bool Starts;
};

TEST(UnitDetectorArea, StartsTheFirstThatCanOrAll) {
    int runs = 0;
    UnitDetectorAreaActions area;
    EXPECT_FALSE(area.TryStart(nullptr));
    for (bool starts : {false, true, true}) area.actions.push_back(std::make_shared<Action>(runs, starts));
    EXPECT_TRUE(area.TryStart(nullptr));
    EXPECT_EQ(runs, 2);
    area.tryStartAll = true;
    EXPECT_TRUE(area.TryStart(nullptr));
    EXPECT_EQ(runs, 5);
}

}  // namespace
}  // namespace game
