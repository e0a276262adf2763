/*
 * Builds small scenes from boxes, bakes them into bytes, loads those into Navigation and checks
 * the paths that come back. The Walks fixture holds two filters and the corner list that the
 * queries fill. Loaded ground is static state: a query answers for the last Load that succeeded,
 * and the fixture clears it when a test ends. The last test needs no ground; it steers two agents
 * through CrowdAvoidance, which keeps static state of its own.
 */
#include "engine/navigation/Navigation.h"

#include "engine/base/Errors.h"
#include "engine/navigation/CrowdAvoidance.h"
#include "engine/navigation/NavigationBake.h"
#include "engine/navigation/NavigationObstacle.h"
#include "tests/engine/physics/PhysicsTest.h"

namespace engine {
namespace {

struct Walks : PhysicsTest {
    ~Walks() override { Navigation::Clear(); }
    void Bake() { Navigation::Load(BakeNavigation(CollectNavigation())); }
    static void Mend() {  // one tile per frame
        for (int i = 0; i < 10; ++i) FrameLoop::Step(1 / 60.0f);
    }
    const NavigationFilter Anywhere{Navigation::Agent("Humanoid"), ~0u};
    const NavigationFilter Pavement{Navigation::Agent("Humanoid"), Navigation::Area("Walkable")};
    std::vector<Vector3> Corners;
};

float LengthOf(const std::vector<Vector3>& corners) {
    float length = 0;
    // Starts at 1 so that an empty list or a single corner gives 0; from 0, i - 1 would wrap
    // round.
    for (std::size_t i = 1; i < corners.size(); ++i) length += Length(corners[i] - corners[i - 1]);
    return length;
}

TEST_F(Walks, RoundTheHouseAndNotThroughIt) {
    //  a   ####   b       20 m apart, the house is 10 m wide and open to nobody
    Box({0, -0.5f, 0}, {60, 1, 60});
    Box({0, 3, 0}, {6, 6, 10});
    Bake();
    ASSERT_EQ(Navigation::FindPath({-10, 0, 0}, {10, 0, 0}, Anywhere, Corners), PathState::Complete);
    EXPECT_GE(Corners.size(), 4u);
    // Brushing the house corners would take 8.6 + 6 + 8.6 = 23.2 m, which is under the lower bound
    // of 23.6: the path has to keep some distance from the walls.
    EXPECT_NEAR(LengthOf(Corners), 24.2f, 0.6f);
    EXPECT_NEAR(Corners.front().x, -10, 0.01f);
    EXPECT_NEAR(Corners.back().x, 10, 0.01f);
    // Start and end lie on z = 0 and are left out; the corners between must clear the side of the
    // house at z = 5.
    for (std::size_t i = 1; i + 1 < Corners.size(); ++i) EXPECT_GT(std::abs(Corners[i].z), 5.15f);
    EXPECT_TRUE(Navigation::IsBlocked({-10, 0, 0}, {10, 0, 0}, Anywhere));
    EXPECT_FALSE(Navigation::IsBlocked({-10, 0, 0}, {-10, 0, 20}, Anywhere));
    Vector3 hit{0};
    EXPECT_FALSE(Navigation::Nearest({0, 0, 0}, 2, Anywhere, hit));
    ASSERT_TRUE(Navigation::Nearest({0, 0, 0}, INFINITY, Anywhere, hit));
    EXPECT_NEAR(std::abs(hit.x), 3.4f, 0.3f);
    // The wider agent keeps further away.
    std::vector<Vector3> wide;
    ASSERT_EQ(Navigation::FindPath({-10, 0, 0}, {10, 0, 0}, {Navigation::Agent("Navigation"), ~0u}, wide),
              PathState::Complete);
    EXPECT_GT(LengthOf(wide), LengthOf(Corners) + 0.3f);
}

TEST_F(Walks, RoadsOnlyWhereTheyMayAndOverZebras) {
    // pavement | road | pavement, with a zebra 30 m to the side
    SceneObject& road = Box({0, -0.65f, 0}, {100, 1, 100});
    // The road's top is at -0.65 + 0.5 = -0.15. The pavements cover it up to x = -10 and from x =
    // 10, which leaves a strip 20 m wide between 15 cm kerbs.
    road.Add<NavigationSurface>()->Area = NavigationArea::Road;
    Box({-25, -0.5f, 0}, {30, 1, 100});
    Box({25, -0.5f, 0}, {30, 1, 100});
    NavigationSource source = CollectNavigation();
    Navigation::Load(BakeNavigation(source));
    EXPECT_EQ(Navigation::FindPath({-15, 0, 0}, {15, 0, 0}, Anywhere, Corners), PathState::Complete);
    EXPECT_NEAR(LengthOf(Corners), 30, 0.5f);
    ASSERT_EQ(Navigation::FindPath({-15, 0, 0}, {15, 0, 0}, Pavement, Corners), PathState::Partial);
    EXPECT_NEAR(Corners.back().x, -10, 0.5f);
    // The zebra reaches 1 m into the pavement at both ends, so the walkable pieces join up.
    // Keeping the source allows a second bake without collecting the scene again.
    source.Volumes.push_back({{{-11, 28}, {11, 28}, {11, 32}, {-11, 32}}, -1, 1, NavigationArea::Walkable, true});
    Navigation::Load(BakeNavigation(source));
    ASSERT_EQ(Navigation::FindPath({-15, 0, 0}, {15, 0, 0}, Pavement, Corners), PathState::Complete);
    EXPECT_GT(LengthOf(Corners), 60);
    // The second number is the height: this goal hangs 30 m above the road with no ground near it,
    // which gives Invalid and not Partial.
    EXPECT_EQ(Navigation::FindPath({-15, 0, 0}, {0, 30, 0}, Pavement, Corners), PathState::Invalid);
}

TEST_F(Walks, UpTheStairsOntoTheRoof) {
    Box({0, -0.5f, 0}, {40, 1, 40});
    for (int i = 0; i < 12; ++i) {
        // Each box is 8 m deep and starts 0.3 m behind the one before, so the fronts form the
        // steps: the first at z = 3 is 0.17 m high, the last at z = 6.3 is 2.04 m high.
        const float height = 0.17f * static_cast<float>(i + 1);
        Box({0, height / 2, 7 + 0.3f * static_cast<float>(i)}, {3, height, 8});
    }
    Bake();
    ASSERT_EQ(Navigation::FindPath({0, 0, -5}, {0, 2.04f, 8}, Anywhere, Corners), PathState::Complete);
    EXPECT_NEAR(Corners.back().y, 2.04f, 0.15f);
    // From the side it is too high to climb.
    ASSERT_EQ(Navigation::FindPath({8, 0, 9}, {0, 2.04f, 9}, Anywhere, Corners), PathState::Complete);
    // Straight across it is 8 m; round by the foot of the stairs at z = 3 it is about 8.8 + 6.2 =
    // 15 m.
    EXPECT_GT(LengthOf(Corners), 12);
}

TEST_F(Walks, APathToARoofEndsAtTheFootOfTheHouse) {
    // A wood of pillars, which takes hundreds of polygons, and two houses side by side without stairs.
    Box({0, -0.5f, 0}, {100, 1, 100});
    for (int i = 0; i < 196; ++i) {
        Box({static_cast<float>(i % 14) * 6 - 40, 1.5f, static_cast<float>(i / 14) * 6 - 40}, {1, 3, 1});
    }
    Box({44, 3, 20}, {5, 6, 8});
    Box({44, 2.5f, 28}, {5, 5, 6});
    Bake();
    ASSERT_EQ(Navigation::FindPath({-45, 0, -45}, {44, 6, 22}, Anywhere, Corners), PathState::Partial);
    // The lower roof, 5 m high, is nearer to the goal than this spot, but cannot be reached
    // either. The path has to end on the ground by the west wall, which stands at x = 41.5.
    EXPECT_NEAR(Corners.back().x, 41, 1.5f);
    EXPECT_NEAR(Corners.back().z, 22, 1.5f);
    EXPECT_NEAR(Corners.back().y, 0, 0.2f);
    ASSERT_EQ(Navigation::FindPath({-45, 0, -45}, {48, 0, 45}, Anywhere, Corners), PathState::Complete);
}

TEST_F(Walks, AnObstacleIsCutOutWhileItIsOn) {
    // a --- [car] --- b
    Box({0, -0.5f, 0}, {60, 1, 60});
    Bake();
    SceneObject& car = Empty({0, 0, 0});
    auto* obstacle = car.Add<NavigationObstacle>();
    obstacle->SetEnabled(false);
    obstacle->HalfSize = {1, 1, 2.5f};
    EXPECT_FALSE(Navigation::IsBlocked({-10, 0, 0}, {10, 0, 0}, Anywhere));
    obstacle->SetEnabled(true);
    Mend();
    EXPECT_TRUE(Navigation::IsBlocked({-10, 0, 0}, {10, 0, 0}, Anywhere));
    ASSERT_EQ(Navigation::FindPath({-10, 0, 0}, {10, 0, 0}, Anywhere, Corners), PathState::Complete);
    EXPECT_GT(Corners.size(), 2u);
    Bake();  // still there on the new ground
    EXPECT_TRUE(Navigation::IsBlocked({-10, 0, 0}, {10, 0, 0}, Anywhere));
    // Switching off the whole object has to lift the cut too, although the obstacle itself stays
    // enabled.
    car.SetActive(false);
    Mend();
    EXPECT_FALSE(Navigation::IsBlocked({-10, 0, 0}, {10, 0, 0}, Anywhere));
}

TEST_F(Walks, DamagedDataIsRefusedAndTheOldGroundStays) {
    Box({0, -0.5f, 0}, {30, 1, 30});
    const std::vector<std::byte> good = BakeNavigation(CollectNavigation());
    Navigation::Load(good);
    // Nothing, a fragment, half, and all but the last byte: a single missing byte is enough for a
    // refusal.
    for (std::size_t size : {std::size_t{0}, std::size_t{10}, good.size() / 2, good.size() - 1})
        EXPECT_THROW(Navigation::Load({good.data(), size}), ArgumentError) << size;
    std::vector<std::byte> other = good;
    other[0] = std::byte{1};
    EXPECT_THROW(Navigation::Load(other), ArgumentError);
    EXPECT_FALSE(Navigation::IsBlocked({-5, 0, 0}, {5, 0, 0}, Anywhere));
}

TEST(Crowd, TwoPeoplePassWithoutTouching) {
    // a --->   <--- b
    CrowdAvoidance::Clear();
    CrowdAvoidance::SetDefaults({});
    CrowdAvoidance::SetActive(true);
    const int a = CrowdAvoidance::AddAgent({0, 0}), b = CrowdAvoidance::AddAgent({10, 0.05f});
    float nearest = 10;
    for (int i = 0; i < 600; ++i) {
        const auto head = [](int agent, Vector2 to) {
            // More than 1 m from the goal the wished speed is 1.4 m/s; nearer, it shrinks with the
            // distance, to 0.7 m/s at half a metre. The max also keeps the divisor from reaching
            // zero on arrival.
            const Vector2 way = to - CrowdAvoidance::Position(agent);
            CrowdAvoidance::SetPreferredVelocity(
                agent, way * (1.4f / std::max(1.0f, std::sqrt(way.x * way.x + way.y * way.y))));
        };
        head(a, {10, 0});
        head(b, {0, 0});
        CrowdAvoidance::Step(1 / 60.0f);
        const Vector2 way = CrowdAvoidance::Position(a) - CrowdAvoidance::Position(b);
        nearest = std::min(nearest, std::sqrt(way.x * way.x + way.y * way.y));
    }
    EXPECT_GT(nearest, 0.79f);
    EXPECT_NEAR(CrowdAvoidance::Position(a).x, 10, 0.1f);
    EXPECT_NEAR(CrowdAvoidance::Position(b).x, 0, 0.1f);
    CrowdAvoidance::Clear();
}

}  // namespace
}  // namespace engine
