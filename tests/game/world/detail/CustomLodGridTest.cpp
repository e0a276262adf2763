/*
 * Tests a grid that tells the things in its cells their level of detail, which depends on the
 * distance to a moving anchor. Things register and receive the cell they are in; the tests then
 * move the anchor for some frames and read back the levels that were reported. Config has to be
 * changed before Make, as the grid is made from it.
 */
#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "engine/loop/FrameLoop.h"
#include "game/world/detail/CustomLodBundleConfig.h"
#include "game/world/detail/CustomLodConfigurations.h"
#include "game/world/detail/CustomLodGrid.h"

namespace game {
namespace {

struct Thing final : ICustomLodObserver {
    explicit Thing(Vector3 at) : At(at) {}
    Vector3 Position() const override { return At; }
    std::array<int, 2> Address() const override { return Cell; }
    // Keeps each call, so that a repeated level shows up as well as a wrong one.
    void SetLod(int lod) override { Levels.push_back(lod); }
    Vector3 At;
    // Written by TryRegister through its output argument.
    std::array<int, 2> Cell{-1, -1};
    std::vector<int> Levels;
};

/// Cells of 100 m, 10 by 6 of them around the middle of the map.
struct CustomLodGridTest : testing::Test {
    CustomLodGridTest() {
        Config.gridConfig = {0, {0, 0}, 100, {1000, 600}, 60};
        // Below 60 is level 0, then comes 1 up to 160, 2 up to 260 and 3 beyond.
        Config.lodLevelConfig.lodDistanceThreshold = {60, 160, 260};
    }
    ~CustomLodGridTest() override { FrameLoop::Reset(); }
    void Make() { Grid = MakeOwned<CustomLodGrid>(CustomLodGridConfigurations(Config)); }
    void LookFrom(float x, float y, int frames = 2) {
        for (int i = 0; i < frames; ++i) Grid->UpdateAnchorPosition({x, y});
    }
    void Put(Thing& thing) { ASSERT_TRUE(Grid->TryRegister(&thing, thing.Cell)); }
    CustomLodConfig Config;
    Owned<CustomLodGrid> Grid;
};

TEST_F(CustomLodGridTest, KnowsItsCells) {
    Make();
    std::array<int, 2> cell;
    EXPECT_TRUE(Grid->TryGetCellIndex({-500, -300}, cell));
    EXPECT_EQ(cell, (std::array{0, 0}));
    // The upper edge belongs to no cell, while the lower one, -500 and -300, is still in cell {0,
    // 0}.
    EXPECT_FALSE(Grid->TryGetCellIndex({500, 0}, cell));
    EXPECT_FALSE(Grid->TryGetCellIndex({0, -300.5f}, cell));
    Thing lost({0, 0, 400});
    EXPECT_FALSE(Grid->TryRegister(&lost, lost.Cell));
    // Rows go from 0 to 5, so there is no such cell to take it out of.
    lost.Cell = {0, 6};
    EXPECT_THROW(Grid->Unregister(&lost), InvalidOperationError);
}

TEST_F(CustomLodGridTest, ReportsOnlyChangesOfLevel) {
    Make();
    LookFrom(50, 50);
    // They lie in cells {5, 3} and {9, 3}, whose centres are 0 and 400 from the anchor: levels 0
    // and 3.
    Thing near({10, 0, 90}), far({430, 0, 50});
    Put(near);
    Put(far);
    EXPECT_EQ(near.Levels, std::vector{0}) << "at once";
    EXPECT_EQ(far.Levels, std::vector{3});
    LookFrom(90, 50);  // the same cell
    // The cells are now 100 and 300 away: near goes to level 1, while far stays at 3 and is not
    // told again.
    LookFrom(150, 50);
    EXPECT_EQ(near.Levels, (std::vector{0, 1}));
    EXPECT_EQ(far.Levels, std::vector{3});
    LookFrom(450, 50);  // a jump
    EXPECT_EQ(near.Levels, (std::vector{0, 1, 3}));
    EXPECT_EQ(far.Levels, (std::vector{3, 0}));
    Grid->Unregister(&near);
    LookFrom(50, 50);
    EXPECT_EQ(near.Levels.size(), 3u);
}

TEST_F(CustomLodGridTest, SpreadsAJumpOverFrames) {
    Config.gridConfig.maxCellUpdatesAtFrame = 50;
    Make();
    Thing first({-450, 0, -250}), last({450, 0, 250});
    LookFrom(0, 5000, 4);  // all are far away
    Put(first);
    Put(last);
    const auto isTold = [&](int frames) {
        // The anchor jumps into the corner cell {9, 5}, where last is. Sixty cells at 50 a frame
        // take two batches, and last is in the second. Its first entry came with registering, so a
        // second one means that the jump has reached it.
        LookFrom(450, 250, frames);
        return last.Levels.size() > 1;
    };
    EXPECT_FALSE(isTold(2)) << "it is among the last ten of sixty";
    EXPECT_TRUE(isTold(1));
    EXPECT_EQ(last.Levels.back(), 0);
}

}  // namespace
}  // namespace game
