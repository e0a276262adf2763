/*
 * Checks geometry, interpolation, mesh, layer and time helpers against results that can be worked
 * out by hand. Most are plain functions called with literal values; only the collider test needs a
 * scene object and resets the frame loop afterwards. Points are compared by distance through
 * ExpectNear, since trigonometry leaves small rounding errors.
 */
#include "game/common/math/MathUtilities.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/common/BoxColliderUtility.h"
#include "game/common/CameraUtility.h"
#include "game/common/LayerUtility.h"
#include "game/common/MeshBuilderUtility.h"
#include "game/common/TimeFormatUtility.h"
#include "game/common/math/BezierCurvePathUtility.h"
#include "game/common/math/CircleAreasUtility.h"
#include "game/common/math/MathUtility.h"
#include "game/common/math/Vector2Utility.h"
#include "game/units/skills/search/MeshScanVolumeConfig.h"
#include "game/units/skills/search/MeshScanVolumeUtility.h"

namespace game {
namespace {

// Works for two and three dimensions; the message prints only x and y, though z counts in the
// distance.
template <class V> void ExpectNear(V a, V b) { EXPECT_LT(Distance(a, b), 1e-3f) << a.x << " " << a.y; }

TEST(MathUtilities, MapsAndEases) {
    // The anchors 10, 5 and 0 stand for 1, 0.5 and 0. 7.5 lies halfway between 5 and 10, hence
    // 0.75; values outside are clamped.
    for (auto [value, share] : {std::pair{5.0f, 0.5f}, {20, 1}, {-3, 0}, {7.5f, 0.75f}, {2.5f, 0.25f}}) {
        EXPECT_FLOAT_EQ(MathUtilities::InverseLerp(10, 5, 0, value), share) << value;
    }
    // The upper two anchors coincide, so there is no span to divide by, and the middle share comes
    // back.
    EXPECT_FLOAT_EQ(MathUtilities::InverseLerp(5, 5, 0, 9), 0.5f);
    // A third of a quarter turn is 30°, whose sine is 0.5; the next line uses 1 - cos 60°, also
    // 0.5.
    EXPECT_FLOAT_EQ(MathUtilities::Sinerp(0, 10, 1.0f / 3), 5);
    EXPECT_FLOAT_EQ(MathUtilities::Coserp(0, 10, 2.0f / 3), 5);
    EXPECT_FLOAT_EQ(MathUtilities::CoSinLerp(0, 10, 0.5f), 5);
    EXPECT_FLOAT_EQ(Vector2Utility::MathLerp({2, 4}, 0.5f), 3);
    AnimationCurve steep{{0, 0}, {1, 9}};
    // The curve climbs far above 1, but the result stops at the upper bound.
    EXPECT_FLOAT_EQ(Vector2Utility::MathLerp({2, 4}, 0.5f, &steep), 4);
}

//        0°
//   +----+----+
//   |         | 90°
//   +---------+
TEST(MathUtilities, WalksAroundEllipsesAndRectangles) {
    // Angles start at +y and grow clockwise, so 90° is +x.
    ExpectNear(MathUtilities::GetEllipsePoint(2, 1, 90), {2, 0, 0});
    ExpectNear(MathUtilities::GetEllipsePoint(2, 1, 0), {0, 1, 0});
    struct {
        float Angle;
        Vector2 Point;
    } cases[] = {{0, {0, 50}},    {45, {100, 50}},  {90, {100, 0}},    {135, {100, -50}},
                 {180, {0, -50}}, {270, {-100, 0}}, {-45, {-100, 50}}, {360 + 90, {100, 0}}};
    for (auto& c : cases) ExpectNear(Vector2Utility::GetPointOnRect({200, 100}, c.Angle), c.Point);
}

TEST(MathUtilities, MeasuresToSegmentsAndLines) {
    Vector3 start{0, 5, 0}, end{10, 5, 0};
    // The nearest point is the end at 10, 5: offsets 3 and 4 give 5. The endless line below passes
    // directly under the point, so only 4 remains.
    EXPECT_FLOAT_EQ(MathUtilities::GetDistanceToSegment(Vector3{13, 9, 0}, start, end), 5);
    EXPECT_FLOAT_EQ(MathUtilities::GetDistanceToLine(Vector3{13, 9, 0}, start, end), 4);
    // Height is ignored, which leaves the z offset of 3.
    EXPECT_FLOAT_EQ(MathUtilities::GetDistanceToHorizontalLine({13, 9, 3}, start, end), 3);
    // A line of no length has no direction; the distance to its point is used instead.
    EXPECT_FLOAT_EQ(MathUtilities::GetDistanceToLine(Vector3{3, 9, 0}, start, start), 5);
    // The ends themselves are not between, and in the next check the height of 90 plays no part.
    EXPECT_FALSE(VectorUtility::IsPointBetween(start, start, end));
    EXPECT_TRUE(VectorUtility::IsPointBetween({5, 90, 0}, start, end));
    // A vector that is too short is stretched to the minimum length.
    ExpectNear(VectorUtility::ClampMagnitude({0.5f, 0, 0}, 1, 3), {1, 0, 0});
    ExpectNear(VectorUtility::NormalizeAngle({350, -200, 10}), {-10, 160, 10});
}

TEST(MathUtilities, MeasuresACurve) {
    const Vector3 from{0, 0, 0}, up{0, 4, 0}, down{3, 4, 0}, to{3, 0, 0};
    // At the middle the weights are 1, 3, 3, 1 over 8: x = (9 + 3) / 8 = 1.5 and y = (12 + 12) / 8
    // = 3.
    ExpectNear(BezierCurvePathUtility::CalculatePathPoint(from, up, down, to, 0.5f), {1.5f, 3, 0});
    // One step measures nothing, not even the straight way of 3; two steps add the chords to the
    // middle point and on to the end.
    EXPECT_FLOAT_EQ(BezierCurvePathUtility::GetPathLength(1, from, up, down, to), 0);
    EXPECT_FLOAT_EQ(BezierCurvePathUtility::GetPathLength(2, from, up, down, to), 2 * std::hypot(1.5f, 3.0f));
}

TEST(MathUtilities, FindsWhereLinesAndRingsMeet) {
    Vector3 hit{9};
    EXPECT_TRUE(MathUtility::LinesIntersection(hit, {0, 0, 0}, {1, 0, 0}, {5, 0, 5}, {0, 0, 1}));
    ExpectNear(hit, {5, 0, 0});
    EXPECT_FALSE(MathUtility::LinesIntersection(hit, {0, 0, 0}, {1, 0, 0}, {0, 0, 5}, {1, 0, 0}));
    // On failure the output is overwritten with zero, so the earlier hit does not survive.
    EXPECT_EQ(hit, Vector3(0));
    auto ring = [](float inner, float outer) { return Ring{Vector3{0}, {inner, outer}}; };
    // The small ring lies wholly in the hole of the other; below, the outer one has no hole, so
    // containment counts as meeting.
    EXPECT_FALSE(CircleAreasUtility::HasIntersection(ring(1, 2), ring(3, 4)));
    EXPECT_TRUE(CircleAreasUtility::HasIntersection(ring(0, 5), ring(1, 2)));
    Vector3 point{0};
    EXPECT_TRUE(CircleAreasUtility::TryFindRandomPointInIntersectionOfRings(ring(3, 5), ring(4, 9), point, 1000));
    EXPECT_GE(Length(point), 3);
    EXPECT_LE(Length(point), 5);
}

//   N          the tip is at -z, since the far end is wider: sides from x 1 at z 2 to x 3 at z 6
TEST(MathUtilities, FindsTheTipOfAScanVolume) {
    MeshScanVolumeConfig config;
    config.availableDistance = {2, 4};
    config.closeEllipse = {1, 1};
    config.farEllipse = {3, 1};
    // The half width grows by 2 over a depth of 4, so 1 at z 2 shrinks to 0 at z 0. The slope of
    // 0.5 is also the tangent of 26.565°.
    ExpectNear(MeshScanVolumeUtility::GetExtendedConeOrigin(config), {0, 0, 0});
    EXPECT_NEAR(MeshScanVolumeUtility::GetGeneratrixAngle(config), 26.565f, 0.01f);
    // Equal ends make parallel sides that never meet in a tip; zero is returned.
    config.farEllipse = {1, 1};
    EXPECT_EQ(MeshScanVolumeUtility::GetExtendedConeOrigin(config), Vector3(0));
}

TEST(BoxColliderUtility, SidesFaceOutwardsEvenWhenMirrored) {
    auto* object = SceneObject::Create("Box");
    auto* box = object->Add<BoxCollider>();
    for (float scale : {2.0f, -2.0f}) {
        object->GetTransform().SetLocalScale({scale, 2, 2});
        for (const Surface& side : BoxColliderUtility::GetSurfaces(*box, object->GetTransform(), true)) {
            // A unit box scaled by 2 around the origin has its sides at distance 1, so each
            // outward normal equals the side's centre. A negative scale would turn normals inwards
            // if it were not compensated.
            ExpectNear(side.Normal, side.Center);
        }
    }
    auto sides = BoxColliderUtility::GetSurfaces(*box, object->GetTransform(), false);
    ExpectNear(sides[0].Normal, {0, 0, -1});
    FrameLoop::Reset();
}

TEST(MeshBuilderUtility, BuildsAClosedBoxFacingOutwards) {
    auto mesh = MeshBuilderUtility::CreateCube(2, 4, 6);
    ExpectNear(mesh->LocalBounds().Min, {-1, -2, -3});
    ExpectNear(mesh->LocalBounds().Max, {1, 2, 3});
    // Six sides of two triangles with three indices each. The loop below indexes up to 36, so a
    // wrong size must stop the test.
    ASSERT_EQ(mesh->Triangles.size(), 36u);
    for (std::size_t i = 0; i < 36; i += 3) {
        const Vector3& a = mesh->Vertices[mesh->Triangles[i]];
        const Vector3& b = mesh->Vertices[mesh->Triangles[i + 1]];
        const Vector3& c = mesh->Vertices[mesh->Triangles[i + 2]];
        // The corner order must give a face direction that agrees with the stored normal.
        EXPECT_GT(Dot(Cross(b - a, c - a), mesh->Normals[mesh->Triangles[i]]), 0) << i;
    }
}

TEST(LayerUtility, ReadsMasks) {
    // The highest set bit wins: 12 has bits 2 and 3. An empty mask gives 31, and so does a
    // negative one, whose top bit is set.
    for (auto [mask, layer] : {std::pair{1, 0}, {8, 3}, {12, 3}, {0, 31}, {-5, 31}}) {
        EXPECT_EQ(LayerUtility::ToLayer(mask), layer) << mask;
    }
    EXPECT_TRUE(LayerUtility::Includes(8, 3));
    // Layer 31 is refused even by a mask with every bit set.
    EXPECT_FALSE(LayerUtility::Includes(~0u, 31));
}

TEST(TimeFormatUtility, DropsLargerUnits) {
    EXPECT_EQ(TimeFormatUtility::TimeHMSFromSeconds(3725, "{0:00}:{1:00}:{2:00}"), "01:02:05");
    // 90000 s are 25 hours; the full day is dropped and 1 hour is left.
    EXPECT_EQ(TimeFormatUtility::TimeHMSFromSeconds(90000, "{0}"), "1");
    EXPECT_EQ(TimeFormatUtility::TimeMSFromSeconds(3725, "{0:00}:{1:00}"), "02:05");
}

TEST(CameraUtility, TurnsTheSticksDirectionWithTheCamera) {
    ExpectNear(CameraUtility::ConvertToCameraDirection({1, 0}, {0, 1}), {1, 0});
    // Seen from a camera that faces +x, left is +y and, in the next line, backwards is -x.
    ExpectNear(CameraUtility::ConvertToCameraDirection({-1, 0}, {1, 0}), {0, 1});
    ExpectNear(CameraUtility::ConvertToCameraDirection({0, -1}, {1, 0}), {-1, 0});
}

}  // namespace
}  // namespace game
