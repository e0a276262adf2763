/*
 * Tests how a line is clipped to a cell and how the grid service keeps a circle of cells active
 * around an observer. On Tick the service reads the walker's position, switches cells and reports
 * the active, new and perimeter ones to its subscriber. The fixture wires this up once, and a test
 * then moves the walker and ticks. The group searches are tested apart from that, on cells that
 * were given car spawn segments.
 */
#include <gtest/gtest.h>

#include "engine/base/Geometry.h"
#include "game/world/grid/SceneGrid.h"
#include "game/world/grid/SceneGridCityCrowdUtility.h"
#include "game/world/grid/SceneGridService.h"
#include "tests/game/world/grid/TestGrid.h"

namespace game {
namespace {

// The part of a line inside a cell of 10 by 10 starting at 0, 0, as shares of the line.
TEST(SceneGrid, ClipsLinesToCells) {
    const engine::Rect cell{{0, 0}, {10, 10}};
    struct {
        const char* What;
        Vector2 From, To;
        // Begin and end of the part inside, from 0 to 1 along the line. From x = -10 to 30 is a
        // length of 40, so entering at 0 gives 10 / 40 = 0.25 and leaving at 10 gives 20 / 40 =
        // 0.5.
        std::optional<Vector2> Share;
    } cases[] = {
        {"  -[--]-  through", {-10, 5}, {30, 5}, Vector2{0.25f, 0.5f}},
        {"   [--]-  out of it", {5, 5}, {5, 25}, Vector2{0, 0.25f}},
        {"  -[--]   into it", {-15, 5}, {5, 5}, Vector2{0.75f, 1}},
        {"   [-- ]  inside", {2, 2}, {8, 8}, Vector2{0, 1}},
        {"-- [  ]   beside it", {-20, 5}, {-5, 5}, std::nullopt},
    };
    for (const auto& c : cases) {
        const auto share = SceneGridCityCrowdWaypointUtility::TryGetIntersection(cell, c.From, c.To);
        // Ends the test on a mismatch, since both shares are dereferenced below.
        ASSERT_EQ(share.has_value(), c.Share.has_value()) << c.What;
        if (share) EXPECT_LT(Distance(*share, *c.Share), 1e-5f) << c.What;
    }
}

struct Walker final : ISceneGridObserver {
    bool IsActive() const override { return true; }
    Vector3 Position() const override { return At; }
    Vector3 At{0};
};
struct Listener : Lifetime {
    void OnChanged(GridCellGroupState state, const std::vector<IGridCell*>& cells) {
        // The state serves as the index, and a later report overwrites the count of an earlier
        // one.
        Counts[static_cast<std::size_t>(state)] = cells.size();
        ++Calls;
    }
    std::array<std::size_t, 3> Counts{};  // active, new, on the perimeter
    int Calls = 0;
};

class SceneGridServiceTest : public testing::Test {
protected:
    SceneGridServiceTest() {
        // 85 over cells of 20 is 4.25, of which the 4 whole cells make the radius.
        _settings.Data.ActivateCellDistance = 85;
        // Subscribed before the grid is set, so that no report is missed.
        _service.OnCellGroupStateChanged().Add({&_listener, &Listener::OnChanged});
        _service.SetObserver(&_walker);
        _service.SetActive(true);
        _service.SetGrid(&_grid);
    }
    TestPerformance _settings;
    TestGridSettings _configuration;
    Walker _walker;
    Listener _listener;
    SceneGrid _grid{{0, 0}, 100, 100, 20, 100};
    // Declared last: it is given pointers to the settings above, and so it is destroyed before
    // them.
    SceneGridService _service{&_settings, &_configuration};
};

TEST_F(SceneGridServiceTest, KeepsACircleAroundThePlayerActive) {
    _walker.At = {1010, 0, 1010};  // cell 50, 50
    _service.Tick();
    // 49 cells have dx * dx + dz * dz of at most 16. Of these, 20 have a side neighbour outside
    // the circle, such as {3, 2} next to {4, 2}. The offset {3, 3} gives 18 and is outside itself.
    EXPECT_EQ(_listener.Counts, (std::array<std::size_t, 3>{49, 49, 20}));
    EXPECT_TRUE(_grid.GetCell(53, 52)->InPerimeter());
    EXPECT_EQ(_grid.GetCell(53, 53)->State(), GridCellState::Disabled);

    const int calls = _listener.Calls;
    _walker.At.x += 5;  // the same cell
    _service.Tick();
    EXPECT_EQ(_listener.Calls, calls);

    _walker.At.x += 20;  // the next one
    _service.Tick();
    // The circle covers 9 rows, and moving it by one cell adds one new cell to each. The cell at
    // its old left end, {46, 50}, drops out.
    EXPECT_EQ(_listener.Counts, (std::array<std::size_t, 3>{49, 9, 20}));
    EXPECT_EQ(_grid.GetCell(46, 50)->State(), GridCellState::Disabled);

    _walker.At = {-500, 0, 0};  // outside the grid
    _service.Tick();
    // Leaving the grid is reported too, with empty groups.
    EXPECT_EQ(_listener.Counts, (std::array<std::size_t, 3>{0, 0, 0}));
    EXPECT_EQ(_grid.GetCell(51, 50)->State(), GridCellState::Disabled);
}

TEST_F(SceneGridServiceTest, ANewGridIsActiveAtOnceAroundThePlayer) {
    _walker.At = {1010, 0, 1010};
    _service.Tick();
    SceneGrid other({0, 0}, 100, 100, 20, 100);
    _service.SetGrid(&other);
    _service.Tick();
    EXPECT_EQ(other.GetCell(50, 50)->State(), GridCellState::Active);
    // The other grid ends with this test, before the fixture's service does, so the service has to
    // let go of it.
    _service.RemoveGrid();
}

TEST_F(SceneGridServiceTest, FindsPlacesOfAGroupInTheNearestRing) {
    const auto add = [&](int x, int z) {
        _grid.GetCell(x, z)->AddSpawnSegment(SceneGridUtility::CarDynamicObjectGroup,
                                             std::make_shared<CarSpawnAreaSegment>());
    };
    // This cell and the next are both two rings from {50, 50}: the larger of the two offsets
    // counts, so {48, 51} is as near as {52, 50}.
    add(52, 50);
    add(48, 51);
    add(53, 50);  // one ring further
    for (IGridChunk* chunk : _grid.Chunks()) chunk->RefreshSpawnSegments();
    std::vector<IGridCell*> cells;
    _service.UpdateGroupAround({1010, 0, 1010}, SceneGridUtility::CarDynamicObjectGroup, cells);
    EXPECT_EQ(cells, (std::vector<IGridCell*>{_grid.GetCell(52, 50), _grid.GetCell(48, 51)}));
    // No cell has a segment of this group, so the cells left in the list by the search for cars
    // must be cleared.
    _service.UpdateGroupAround({1010, 0, 1010}, SceneGridUtility::NpcDynamicObjectGroup, cells);
    EXPECT_TRUE(cells.empty());

    // {48, 51} lies behind someone facing +x, and {52, 50} is nearer than {53, 50}.
    EXPECT_EQ(_service.TryGetFarAwayCell({1010, 0, 1010}, {1, 0, 0}, 45, SceneGridUtility::CarDynamicObjectGroup),
              _grid.GetCell(52, 50));
    EXPECT_EQ(_service.TryGetClosestCell({1070, 0, 1010}, SceneGridUtility::CarDynamicObjectGroup),
              _grid.GetCell(53, 50));
}

}  // namespace
}  // namespace game
