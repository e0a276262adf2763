/*
 * Checks ray casts, sphere casts, overlap tests and batches of casts against the simulated scene.
 * Most tests place a few shapes along the z axis and compare the hits with distances worked out by
 * hand; two others draw hundreds of random cases and hold one query against another, so that no
 * expected values are needed. Several tests query without running a step first, so objects must be
 * found as soon as they are created or moved. The caller supplies the array for the hits, and its
 * size limits how many are returned.
 */
#include <random>

#include "engine/base/Errors.h"
#include "engine/physics/CastBatch.h"
#include "tests/engine/physics/PhysicsTest.h"

namespace engine {
namespace {

struct Queries : PhysicsTest {};

TEST_F(Queries, TheNearestComeFirstAndEachOnce) {
    // o--->  [A]  [B)  [C]      A and B consist of two triangles or two boxes: still one hit each
    const std::vector<Vector3> corners{{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}};
    SceneObject& a = Empty({0, 0, 2});
    // The triangles share the diagonal through the middle of the square, exactly where the ray
    // along the z axis passes, so both are struck at once.
    a.Add<MeshCollider>()->SetMesh(corners, {0, 1, 2, 0, 2, 3});
    // Created before the nearer ball, so that the order of creation can't pass for the order of
    // distance.
    SceneObject& c = Box({0, 0, 8}, Vector3{1});
    SceneObject& b = Empty({0, 0, 5});
    b.Add<SphereCollider>();
    b.Add<RigidBody>()->SetUsesGravity(false);
    RayHit hits[4];
    // The direction has length 3, yet the distances below are in units of the scene: only where it
    // points counts.
    ASSERT_EQ(Physics::Raycast({0, 0, 0}, {0, 0, 3}, 100, ~0u, hits), 3);
    EXPECT_EQ(&hits[0].Hit->Object(), &a);
    EXPECT_EQ(&hits[1].Hit->Object(), &b);
    EXPECT_EQ(hits[1].Body, b.Get<RigidBody>());
    EXPECT_EQ(&hits[2].Hit->Object(), &c);
    EXPECT_NEAR(hits[0].Distance, 2, 1e-4f);
    EXPECT_NEAR(hits[2].Normal.z, -1, 1e-4f);
    // With room for two hits, the two nearest must be kept and the box at the back dropped.
    EXPECT_EQ(Physics::Raycast({0, 0, 0}, {0, 0, 1}, 100, ~0u, {hits, 2}), 2);
    EXPECT_EQ(&hits[1].Hit->Object(), &b);
    EXPECT_EQ(Physics::SphereCast({0, 0, 0}, 0.3f, {0, 0, 1}, 100, ~0u, hits), 3);
    // The distance is the way of the ball's centre: with radius 0.3 it touches the square at z = 2
    // after 1.7.
    EXPECT_NEAR(hits[0].Distance, 1.7f, 0.01f);
    // A direction of length zero is no error, it just hits nothing.
    EXPECT_EQ(Physics::Raycast({0, 0, 0}, {0, 0, 0}, 100, ~0u, hits), 0);
    // Triangles can't be hit from behind.
    EXPECT_EQ(Physics::Raycast({0, 0, 3}, {0, 0, -1}, 100, ~0u, hits), 0);
}

// Boxes have a quick test of their own. The hull of the same corners, which has none, must give the same result: a
// slightly smaller ball gets at least as far, a slightly larger one no further.
TEST_F(Queries, ABallMeetsABoxWhereItMeetsItsHull) {
    const Vector3 half{1.5f, 0.4f, 0.8f};
    std::vector<Vector3> corners;
    for (int i = 0; i < 8; ++i) {
        // The three lowest bits of i choose the signs of x, y and z: 5 is 101 in binary and gives
        // (1.5, -0.4, 0.8).
        corners.push_back(half * Vector3{(i & 1) != 0 ? 1 : -1, (i & 2) != 0 ? 1 : -1, (i & 4) != 0 ? 1 : -1});
    }
    SceneObject &box = Empty({0, 0, 0}), &hull = Empty({0, 0, 0});
    // SetSize takes whole edge lengths, the corners above are half of them.
    box.Add<BoxCollider>()->SetSize(half * 2.0f);
    auto* mesh = hull.Add<MeshCollider>();
    mesh->SetConvex(true);
    mesh->SetMesh(corners, {});
    // Both shapes occupy the same place, so layers decide which of them a cast can see.
    box.SetLayer(3);
    hull.SetLayer(5);
    // A fixed seed, so that a failing case comes back with the same index in the next run.
    std::mt19937 random(7);
    std::uniform_real_distribution<float> spread(-1, 1);
    const auto any = [&](float size) { return Vector3{spread(random), spread(random), spread(random)} * size; };
    const auto cast = [](Vector3 from, float radius, Vector3 way, int layer) {
        RayHit hit;
        // A miss counts as the full length of the cast, 20. That way hits and misses can be
        // compared with the same inequalities.
        return Physics::SphereCast(from, radius, way, 20, 1u << layer, {&hit, 1}) > 0 ? hit.Distance : 20;
    };
    int met = 0;
    for (int i = 0; i < 400; ++i) {
        SCOPED_TRACE(i);
        const Quaternion turn = FromEuler(any(180));
        box.GetTransform().SetRotation(turn);
        hull.GetTransform().SetRotation(turn);
        // Starts 6 from the centre. The box's corners are 1.75 from it and the largest ball has a
        // radius of 1.12, so the ball never overlaps a shape at its start. Aiming at a point up to
        // 1.6 off on each axis produces grazing hits and misses too.
        const Vector3 from = glm::normalize(any(1)) * 6.0f, way = glm::normalize(any(1.6f) - from);
        // Between 0.1 and 1.1, so the radius stays positive when 0.02 is taken off below.
        const float radius = 0.6f + spread(random) * 0.5f;
        const float found = cast(from, radius, way, 3);
        met += found < 20;
        EXPECT_GE(found, cast(from, radius + 0.02f, way, 5) - 0.002f);
        EXPECT_LE(found, cast(from, radius - 0.02f, way, 5) + 0.002f);
    }
    // Two misses agree as well, so the comparison is only worth something if many of the balls
    // hit.
    EXPECT_GT(met, 200);
}

TEST_F(Queries, ShapesAroundTheOriginAreNotReported) {
    // [  o---]--> [B]
    SceneObject& target = Box({0, 0, 9}, Vector3{1});
    struct Case {
        const char* Name;
        void (*Add)(SceneObject&);
    };
    const Case cases[] = {{"box", [](SceneObject& o) { o.Add<BoxCollider>()->SetSize(Vector3{4}); }},
                          {"sphere", [](SceneObject& o) { o.Add<SphereCollider>()->SetRadius(2); }},
                          {"capsule", [](SceneObject& o) { o.Add<CapsuleCollider>()->SetRadius(2); }},
                          {"hull", [](SceneObject& o) {
                               auto* mesh = o.Add<MeshCollider>();
                               mesh->SetConvex(true);
                               mesh->SetMesh({{-3, -3, -3}, {3, -3, -3}, {0, 4, 0}, {0, -3, 3}}, {});
                           }}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Name);
        SceneObject& around = Empty({0, 0, 0});
        c.Add(around);
        RayHit hits[4];
        // The start lies inside the surrounding shape, half a unit off its centre. That shape must
        // neither appear among the hits nor hide the target behind it.
        ASSERT_EQ(Physics::Raycast({0, 0, 0.5f}, {0, 0, 1}, 100, ~0u, hits), 1);
        EXPECT_EQ(&hits[0].Hit->Object(), &target);
        ASSERT_EQ(Physics::SphereCast({0, 0, 0.5f}, 0.2f, {0, 0, 1}, 100, ~0u, hits), 1);
        EXPECT_EQ(&hits[0].Hit->Object(), &target);
        // Otherwise the next shape would be tested inside this one.
        Gone(around);
    }
}

TEST_F(Queries, TriggersAndLayersAsRequested) {
    // o-->  (trigger, layer 3)  [box, layer 5]
    SceneObject& trigger = Empty({0, 0, 3});
    trigger.SetLayer(3);
    trigger.Add<SphereCollider>()->SetTrigger(true);
    Box({0, 0, 6}, Vector3{1}).SetLayer(5);
    RayHit hits[4];
    Collider* found[4];
    const auto ray = [&](std::uint32_t mask, Triggers triggers) {
        return Physics::Raycast({0, 0, 0}, {0, 0, 1}, 50, mask, hits, triggers);
    };
    EXPECT_EQ(ray(~0u, Triggers::Report), 2);
    EXPECT_EQ(ray(~0u, Triggers::Ignore), 1);
    EXPECT_EQ(ray(1 << 3, Triggers::Report), 1);
    EXPECT_EQ(ray(1 << 4, Triggers::Report), 0);
    // The ball reaches from z = 3.3 to 5.7 and so dips into the trigger as well as the box, whose
    // front is at 5.5.
    EXPECT_EQ(Physics::OverlapSphere({0, 0, 4.5f}, 1.2f, ~0u, found), 2);
    EXPECT_EQ(Physics::OverlapSphere({0, 0, 4.5f}, 1.2f, ~0u, found, Triggers::Ignore), 1);
    // The extents are half sizes: 1.2 along z reaches 5.7 and touches the box, whereas a whole
    // length of 1.2 would end at 5.1.
    EXPECT_EQ(Physics::OverlapBox({0, 0, 4.5f}, {0.1f, 0.1f, 1.2f}, {1, 0, 0, 0}, 1 << 5, found), 1);
    // Casts see changes of place and layer at once.
    trigger.GetTransform().SetPosition({5, 0, 3});
    // No step is run between these changes and the casts below.
    trigger.SetLayer(4);
    EXPECT_EQ(ray(1 << 4, Triggers::Report), 0);
    EXPECT_EQ(Physics::Raycast({5, 0, 0}, {0, 0, 1}, 50, 1 << 4, hits), 1);
}

TEST_F(Queries, ARayEndsWhereTheSolidBegins) {
    // Just before the hit there is nothing, just behind it there is the solid: for all shapes, sizes and angles.
    std::mt19937 random(7);
    const auto number = [&](float low, float high) { return std::uniform_real_distribution<float>(low, high)(random); };
    int hitCount = 0;
    for (int i = 0; i < 400; ++i) {
        SceneObject& object = Empty({number(-3, 3), number(-3, 3), 20});
        object.GetTransform().SetRotation(Yaw(number(0, 360)) * Pitch(number(0, 360)));
        // Uneven scales, since colliders have to turn them into a shape of their own, and the ray
        // and the overlap test must agree on it.
        object.GetTransform().SetLocalScale({number(0.5f, 2), number(0.5f, 2), number(0.5f, 2)});
        if (i % 4 == 0) object.Add<BoxCollider>()->SetSize({number(0.1f, 9), number(0.1f, 9), number(0.1f, 9)});
        if (i % 4 == 1) object.Add<SphereCollider>()->SetRadius(number(0.2f, 4));
        if (i % 4 == 2) object.Add<CapsuleCollider>()->SetHeight(number(0, 8));
        if (i % 4 == 3) {
            auto* mesh = object.Add<MeshCollider>();
            mesh->SetConvex(true);
            mesh->SetMesh({{-3, -3, -3}, {3, -3, -3}, {0, 4, 0}, {0, -3, 3}}, {});
        }
        const Vector3 from{number(-6, 6), number(-6, 6), 0};
        Vector3 way = Vector3{number(-3, 3), number(-3, 3), 20} - from;
        // Brought to length 1, so that the multiples of it below are distances.
        way /= Length(way);
        RayHit hit;
        Collider* touched;
        if (Physics::Raycast(from, way, 60, ~0u, {&hit, 1}) == 1) {
            ++hitCount;
            // A tiny ball 3 cm before the hit must touch nothing, or the ray has entered the solid
            // too late.
            EXPECT_EQ(Physics::OverlapSphere(hit.Point - way * 0.03f, 0.001f, ~0u, {&touched, 1}), 0) << i;
            // Going 2 cm against the normal must lead into the solid. This fails if the point lies
            // too far in front or the normal points the wrong way.
            EXPECT_EQ(Physics::OverlapSphere(hit.Point - hit.Normal * 0.02f, 0.001f, ~0u, {&touched, 1}), 1) << i;
            // The normal faces the ray, so their dot product is negative; the small allowance is
            // for grazing hits.
            EXPECT_LT(hit.Normal.x * way.x + hit.Normal.y * way.y + hit.Normal.z * way.z, 0.01f) << i;
        } else {
            // A miss is checked too: points every 25 cm along the ray must all lie outside the
            // shape.
            for (float at = 0; at < 40; at += 0.25f)
                ASSERT_EQ(Physics::OverlapSphere(from + way * at, 0.001f, ~0u, {&touched, 1}), 0) << i;
        }
        Gone(object);
    }
    EXPECT_GT(hitCount, 100);
    // Even on ground several kilometres wide, from high above.
    Box({0, -1, 0}, {6000, 2, 6000});
    RayHit hit;
    // The top of the ground is at y = 0. The ray meets it after about 307 units, and even there
    // the height must be right to a thousandth.
    ASSERT_EQ(Physics::Raycast({1234.5f, 300, -2100}, {0.1f, -1, 0.2f}, 1000, ~0u, {&hit, 1}), 1);
    EXPECT_NEAR(hit.Point.y, 0, 1e-3f);
}

TEST_F(Queries, ABatchIsReadLaterWithoutDeletedColliders) {
    SceneObject& near = Box({0, 0, 3}, Vector3{1});
    Box({4, 0, 3}, Vector3{1});
    CastBatch batch;
    // A batch that was never scheduled doesn't count as finished, although it has nothing to do.
    EXPECT_FALSE(batch.IsFinished());
    batch.AddRay({0, 0, 0}, {0, 0, 1}, 10, ~0u);
    batch.AddSphere({4, 0, 0}, 0.2f, {0, 0, 1}, 10, ~0u);
    batch.AddRay({8, 0, 0}, {0, 0, 1}, 10, ~0u);
    batch.Schedule();
    // From Schedule until Complete the batch is closed to new casts.
    EXPECT_THROW(batch.AddRay({0, 0, 0}, {0, 0, 1}, 10, ~0u), InvalidOperationError);
    ASSERT_TRUE(batch.IsFinished());
    // Deleted after the cast has found it but before the result is read. Its entry must come back
    // as null instead of pointing to a destroyed collider.
    Gone(near);
    const std::span<const RayHit> hits = batch.Complete();
    // One entry for each cast in the order of adding, even for those that hit nothing, so the
    // index tells which cast it answers.
    ASSERT_EQ(hits.size(), 3u);
    EXPECT_EQ(hits[0].Hit, nullptr);
    EXPECT_NE(hits[1].Hit, nullptr);
    EXPECT_EQ(hits[2].Hit, nullptr);
    EXPECT_FALSE(batch.IsScheduled());
}

}  // namespace
}  // namespace engine
