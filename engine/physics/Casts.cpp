/*
 * Casts rays and balls through the world and fills the caller's buffer with the nearest hits,
 * sorted. CastRay and CastSphere scale the direction to the cast's full way, sync the world, and
 * let the box trees offer candidates to Walk, which filters them and hands solids on to MeetRay or
 * MeetSolid. Positions along the way are shares from 0 to 1: share goes in as the farthest hit
 * still wanted and comes out as the hit found. Hits supplies that limit, so a full buffer shortens
 * the search, and Finish turns shares into distances.
 */
#include "engine/physics/Casts.h"

#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/physics/Collider.h"
#include "engine/physics/MeshShape.h"
#include "engine/physics/Overlap.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/RigidBody.h"

namespace engine {
namespace {

// Clips the line against the box's three pairs of faces. With half 1, from x = -3 and way x = 4,
// it enters at (-1 + 3) / 4 = 0.5 and leaves at (1 + 3) / 4 = 1. A start inside or on the box is
// no hit, as enter isn't above 0; share and normal then stay as they were.
bool MeetBox(const btVector3& half, const btVector3& from, const btVector3& way, float& share, btVector3& normal) {
    float enter = -1, leave = 1;
    int axis = -1;
    for (int i = 0; i < 3; ++i) {
        // Parallel to these faces there is nothing to divide by, so the start alone decides
        // whether the line runs between them.
        if (std::abs(way[i]) < 1e-12f) {
            if (std::abs(from[i]) > half[i]) return false;
            continue;
        }
        const float side = way[i] > 0 ? 1.0f : -1.0f;
        const float in = (-side * half[i] - from[i]) / way[i], out = (side * half[i] - from[i]) / way[i];
        if (in > enter) {
            enter = in;
            axis = i;
        }
        leave = std::min(leave, out);
        if (enter > leave) return false;
    }
    if (axis < 0 || enter <= 0 || enter > share) return false;
    share = enter;
    normal.setValue(0, 0, 0);
    normal[axis] = way[axis] > 0 ? -1.0f : 1.0f;
    return true;
}

// Solves for where the line enters the ball. With radius 1, offset x = -3 and way x = 4, a is 16,
// b is -12 and rest is 1, so at = (12 - 4) / 16 = 0.5. A start inside or on the ball, or a line
// leading away, is no hit.
bool MeetBall(const btVector3& centre, float radius, const btVector3& from, const btVector3& way, float& share,
              btVector3& normal) {
    const btVector3 offset = from - centre;
    const float c = offset.length2() - radius * radius;
    if (c <= 0) return false;
    const float a = way.length2(), b = offset.dot(way);
    // From the line's nearest point, which is exact even for rays from far away.
    const btVector3 nearest = offset - way * (b / a);
    const float rest = radius * radius - nearest.length2();
    // A zero way, which MeshBall passes for movement exactly along an edge, has b = 0 and ends
    // here.
    if (b >= 0 || rest < 0) return false;
    const float at = (-b - std::sqrt(rest * a)) / a;
    if (at <= 0 || at > share) return false;
    share = at;
    normal = (offset + way * at) / radius;
    return true;
}

/// A capsule around the origin, along one of the axes.
bool MeetCapsule(int up, float half, float radius, const btVector3& from, const btVector3& way, float& share,
                 btVector3& normal) {
    btVector3 middle(0, 0, 0);
    middle[up] = btClamped(from[up], -half, half);
    if ((from - middle).length2() <= radius * radius) return false;
    bool met = false;
    // Seen along its axis the capsule is a disc, so its side is met like a ball once the axis is
    // removed from the line. The copy in side leaves share unchanged if the line meets the endless
    // cylinder beyond the capsule's ends.
    btVector3 flatFrom = from, flatWay = way;
    flatFrom[up] = flatWay[up] = 0;
    if (flatWay.length2() > 1e-12f) {
        float side = share;
        btVector3 sideNormal;
        if (MeetBall(btVector3(0, 0, 0), radius, flatFrom, flatWay, side, sideNormal) &&
            std::abs(from[up] + way[up] * side) <= half) {
            // The capsule lies within that cylinder, so neither end can be met earlier.
            share = side;
            normal = sideNormal;
            return true;
        }
    }
    for (const float end : {-half, half}) {
        btVector3 centre(0, 0, 0);
        centre[up] = end;
        // MeetBall stands before met, so that the second end is tested even after a hit on the
        // first. By then share has shrunk, and a farther hit can't replace it.
        met = MeetBall(centre, radius, from, way, share, normal) || met;
    }
    return met;
}

/// A ball moving towards a box that it doesn't touch yet.
bool MeetRoundedBox(const btVector3& half, float radius, const btVector3& from, const btVector3& way, float& share,
                    btVector3& normal) {
    // enter starts at 0 because the start may already be in a corner of the enlarged box without
    // touching the real one; at is then the start itself and axis stays -1.
    float enter = 0, leave = share;
    int axis = -1;
    for (int i = 0; i < 3; ++i) {
        const float size = half[i] + radius;
        if (std::abs(way[i]) < 1e-12f) {
            if (std::abs(from[i]) > size) return false;
            continue;
        }
        const float side = way[i] > 0 ? 1.0f : -1.0f;
        const float in = (-side * size - from[i]) / way[i], out = (side * size - from[i]) / way[i];
        if (in > enter) {
            enter = in;
            axis = i;
        }
        leave = std::min(leave, out);
        if (enter > leave) return false;
    }
    // Where it enters the box enlarged by the ball's radius: above a face it touches there, otherwise at an edge.
    const btVector3 at = from + way * enter;
    bool isOutside[3];
    int outside = 0;
    // Counts the axes on which at is beyond the real box: one means above a face, two beside an
    // edge, three at a corner. For half 1 and radius 0.5, (1.5, 1.2, 0) counts two, and the edge
    // along z is tried.
    for (int i = 0; i < 3; ++i) outside += isOutside[i] = std::abs(at[i]) > half[i];
    if (outside < 2) {
        // No face of the enlarged box was crossed, so the ball touches already at the start.
        if (axis < 0) return false;
        share = enter;
        normal.setValue(0, 0, 0);
        normal[axis] = way[axis] > 0 ? -1.0f : 1.0f;
        return true;
    }
    bool met = false;
    for (int along = 0; along < 3; ++along) {
        // Beside an edge, only the axis that isn't outside has a matching edge. At a corner, all
        // three edges that meet there are tried, each as a capsule of the ball's radius.
        if (outside == 2 && isOutside[along]) continue;
        btVector3 edge(0, 0, 0);
        for (int i = 0; i < 3; ++i)
            if (i != along) edge[i] = at[i] > 0 ? half[i] : -half[i];
        met = MeetCapsule(along, half[along], radius, from - edge, way, share, normal) || met;
    }
    return met;
}

/// Casts a ball or an upright capsule against a box or another upright capsule, without the search that other shapes
/// need. An upright capsule against a box equals a ball against a box that is taller by the capsule's length. No value:
/// other shapes, or they overlap at the start.
std::optional<bool> MeetSimple(const btConvexShape& solid, const btTransform& from, const btTransform& to,
                               const btCollisionShape& shape, const btTransform& pose, float& share, btVector3& normal,
                               btVector3& point) {
    float radius, tall = 0;
    if (solid.getShapeType() == SPHERE_SHAPE_PROXYTYPE) {
        radius = static_cast<const btSphereShape&>(solid).getRadius();
    } else if (solid.getShapeType() == CAPSULE_SHAPE_PROXYTYPE && from.getBasis()[1][1] == 1) {
        const auto& capsule = static_cast<const btCapsuleShape&>(solid);
        if (capsule.getUpAxis() != 1) return {};
        radius = capsule.getRadius();
        tall = capsule.getHalfHeight();
    } else {
        return {};
    }
    // From here on all is in the shape's own axes. Shares are the same there, so only the point
    // and the normal are turned back at the end.
    const btVector3 start = pose.invXform(from.getOrigin()), way = pose.invXform(to.getOrigin()) - start;
    int up = 1;
    if (tall > 0) {
        const btVector3& upwards = pose.getBasis()[1];  // the world's y in the shape's axes
        up = upwards.absolute().maxAxis();
        // The shape can only be made taller along one of its own axes, so one of them has to be
        // vertical.
        if (std::abs(upwards[up]) < 0.99999f) return {};
    }
    btVector3 half, nearest = start;
    float round = 0;
    bool met;
    if (shape.getShapeType() == BOX_SHAPE_PROXYTYPE) {
        half = static_cast<const btBoxShape&>(shape).getHalfExtentsWithMargin();
        btVector3 taller = half;
        taller[up] += tall;
        nearest.setMin(taller);
        nearest.setMax(-taller);
        // nearest is the point of the taller box closest to the start. MeetRoundedBox needs a
        // start that doesn't touch, so an overlap is left to the caller.
        if ((start - nearest).length2() <= radius * radius) return {};
        met = MeetRoundedBox(taller, radius, start, way, share, normal);
    } else if (shape.getShapeType() == CAPSULE_SHAPE_PROXYTYPE) {
        const auto& capsule = static_cast<const btCapsuleShape&>(shape);
        if (tall > 0 && capsule.getUpAxis() != up) return {};
        up = capsule.getUpAxis();
        round = capsule.getRadius();
        half.setValue(0, 0, 0);
        half[up] = capsule.getHalfHeight();
        nearest.setValue(0, 0, 0);
        nearest[up] = btClamped(start[up], -half[up] - tall, half[up] + tall);
        if ((start - nearest).length2() <= (radius + round) * (radius + round)) return {};
        // The moving shape shrinks to a point, while the target grows by its length and radius.
        met = MeetCapsule(up, half[up] + tall, radius + round, start, way, share, normal);
    } else {
        return {};
    }
    // This is a definite miss, while no value makes MeetSolid try another way.
    if (!met) return false;
    // Steps back from the mover's centre to the target's inner box or line, then clamps away the
    // added height: a side hit 1.4 above the middle of a box of half height 1, grown by 0.6, is
    // reported at 1. Adding normal * round returns to a capsule's surface.
    btVector3 touched = start + way * share - normal * (radius + round);
    touched.setMin(half);
    touched.setMax(-half);
    point = pose * (touched + normal * round);
    normal = pose.getBasis() * normal;
    return true;
}

/// A ball moving towards triangles, which only stop things coming from their front.
struct MeshBall final : btTriangleCallback {
    // Handles one triangle near the path. A ball that touches it at the start is taken at 0;
    // otherwise the flat face is tried first, then corners and edges. Share only shrinks, so the
    // order of the triangles doesn't decide which hit is nearest.
    void processTriangle(btVector3* corner, int, int) override {
        btVector3 face = (corner[1] - corner[0]).cross(corner[2] - corner[0]);
        if (face.dot(Way) > 0 || face.length2() < 1e-12f) return;
        const btVector3 nearest = NearestOnTriangle(From, corner[0], corner[1], corner[2]);
        const btVector3 out = From - nearest;
        if (out.length2() <= Radius * Radius) {
            // A face only grazed at the start isn't in its way, and must not hide one that is.
            if (out.dot(Way) > -0.02f * Way.length() * out.length()) return;
            // Only a way that heads into the triangle by more than about 1.1 degrees, whose sine
            // is 0.02, gets here.
            Take(0, out.normalized());
            return;
        }
        face.normalize();
        // height is the centre's distance above the plane, and fall is how much of it the full way
        // uses up: height 2, Radius 0.5 and fall 3 touch at (2 - 0.5) / 3 = 0.5.
        const float height = (From - corner[0]).dot(face), fall = -Way.dot(face);
        if (height > Radius && fall > 0) {
            const float at = (height - Radius) / fall;
            if (at > Share) return;  // and its edges would be hit even later
            const btVector3 touched = From + Way * at - face * Radius;
            // The face is hit if the touched point is on the inner side of all three edges. Both
            // cross products follow the corners' order, so the signs agree for either winding.
            bool isInside = true;
            for (int i = 0; i < 3; ++i) {
                const btVector3 edge = corner[(i + 1) % 3] - corner[i];
                isInside = isInside && edge.cross(touched - corner[i]).dot(face) >= 0;
            }
            if (isInside) return Take(at, face);
        }
        for (int i = 0; i < 3; ++i) {
            float share = Share;
            btVector3 normal;
            if (MeetBall(corner[i], Radius, From, Way, share, normal)) Take(share, normal);
            const btVector3 edge = corner[(i + 1) % 3] - corner[i], offset = From - corner[i];
            // This is the squared length. along is a dot product with the edge, so it runs from 0
            // at one corner to this value at the next.
            const float length = edge.length2();
            share = Share;
            // Removing the part along the edge from start and way turns the edge's endless
            // cylinder into a ball test. along then rejects hits beyond the corners, which have
            // their own test.
            if (!MeetBall(btVector3(0, 0, 0), Radius, offset - edge * (offset.dot(edge) / length),
                          Way - edge * (Way.dot(edge) / length), share, normal))
                continue;
            const float along = (offset + Way * share).dot(edge);
            if (along >= 0 && along <= length) Take(share, normal);
        }
    }
    // Doesn't compare: callers must pass a share no greater than Share.
    void Take(float share, const btVector3& normal) {
        Share = share;
        Normal = normal;
        IsHit = true;
    }
    btVector3 From, Way, Normal{0, 1, 0};
    float Radius = 0, Share = 1;
    bool IsHit = false;
};

// Skips triangles seen from behind. Bullet takes what reportHit returns as the new reach, so later
// triangles have to be nearer.
struct MeshRay final : btTriangleRaycastCallback {
    MeshRay(const btVector3& from, const btVector3& to, float share)
        : btTriangleRaycastCallback(from, to, kF_FilterBackfaces) {
        m_hitFraction = share;
    }
    btScalar reportHit(const btVector3& normal, btScalar share, int, int) override {
        Normal = normal;
        IsHit = true;
        return share;
    }
    btVector3 Normal{0, 1, 0};
    bool IsHit = false;
};

// Keeps the nearest hit. MeetRay puts the shape unrotated at the origin, so the normal is in the
// shape's axes.
struct HullRay final : btCollisionWorld::RayResultCallback {
    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool) override {
        Normal = result.m_hitNormalLocal;
        m_closestHitFraction = result.m_hitFraction;
        IsHit = true;
        return m_closestHitFraction;
    }
    btVector3 Normal{0, 1, 0};
    bool IsHit = false;
};

/// The caller's buffer, kept sorted. Once full, it only accepts nearer hits.
class Hits {
public:
    explicit Hits(std::span<RayHit> buffer) : _buffer(buffer) {}
    int Count() const { return static_cast<int>(_count); }
    // Distance still holds a share here. The buffer must have room for at least one hit, which
    // Prepare checks.
    float Reach() const { return _count < _buffer.size() ? 1 : _buffer[_count - 1].Distance; }
    // Moves farther hits back to make room; equal ones keep their order. With room for two, adding
    // 0.4 to 0.2 and 0.6 drops 0.6 and leaves 0.2 and 0.4. The last hit is dropped without
    // comparing, so callers must start their test with share = Reach().
    void Add(const ColliderPart& part, float share, const btVector3& point, const btVector3& normal) {
        if (_count == _buffer.size()) --_count;
        std::size_t at = _count++;
        for (; at > 0 && _buffer[at - 1].Distance > share; --at) _buffer[at] = _buffer[at - 1];
        _buffer[at] = {FromBullet(point), FromBullet(normal), share, part.Owner,
                       part.Body != nullptr ? part.Body->Owner : nullptr};
    }

private:
    std::span<RayHit> _buffer;
    std::size_t _count = 0;
};

// Receives candidates from the trees during Along and passes the solids that the filter allows to
// visit. It holds references to the filter and the hits, so both must outlive it.
template <class Visit> class Walk final : public btBroadphaseRayCallback {
public:
    Walk(const btVector3& way, const CastFilter& filter, const Hits& hits, Visit visit)
        : _filter(filter), _hits(hits), _visit(visit) {
        for (int i = 0; i < 3; ++i) {
            // way isn't normalised, so positions on this line are shares too, and 1 is its end.
            m_rayDirectionInverse[i] = way[i] == 0 ? BT_LARGE_FLOAT : 1 / way[i];
            m_signs[i] = m_rayDirectionInverse[i] < 0;
        }
        m_lambda_max = 1;
    }
    bool process(const btBroadphaseProxy* proxy) override {
        Look(*proxy);
        m_lambda_max = _hits.Reach();  // nothing beyond a full buffer's last hit matters
        return true;
    }

private:
    void Look(const btBroadphaseProxy& proxy) {
        const auto& object = *static_cast<const btCollisionObject*>(proxy.m_clientObject);
        if (object.getUserIndex() == KindCollider) {
            const auto& part = *static_cast<const ColliderPart*>(object.getUserPointer());
            if (part.IsTrigger && _filter.Reported == Triggers::Ignore) return;
            // The null check lets colliders without a body through when Skipped is null as well.
            if (part.Body == nullptr || part.Body != _filter.Skipped) _visit(part, object.getWorldTransform());
        } else {
            const auto& body = *static_cast<const BodyPart*>(object.getUserPointer());
            if (&body == _filter.Skipped || body.IsWaiting) return;  // a limb that has moved elsewhere
            if (body.Compound == nullptr) {
                if (!body.Solids.empty()) _visit(*body.Solids[0], object.getWorldTransform());
                return;
            }
            // Child i of the compound must belong to solid i. Each solid has its own layer, so
            // each is checked against the mask: layer 3 needs the bit of value 8.
            for (std::size_t i = 0; i < body.Solids.size(); ++i)
                if ((1u << body.Solids[i]->Layer & _filter.Mask) != 0)
                    _visit(*body.Solids[i],
                           object.getWorldTransform() * body.Compound->getChildTransform(static_cast<int>(i)));
        }
    }

    const CastFilter& _filter;
    const Hits& _hits;
    Visit _visit;
};

constexpr float LongestCast = 5000;  // m; beyond this nothing is exact, and there is nothing there

/// False: there is nothing to cast.
bool Prepare(btVector3& way, float length, std::span<RayHit> hits) {
    const float size = way.length();
    // The negated comparisons refuse NaN as well.
    if (hits.empty() || !(size > 1e-12f) || !(length > 0)) return false;
    // direction needn't be normalised: (0, 0, 2) with length 10 becomes (0, 0, 10). An infinite
    // length becomes LongestCast.
    way *= std::min(length, LongestCast) / size;
    return true;
}
int Finish(const Hits& hits, std::span<RayHit> buffer, float length) {
    for (int i = 0; i < hits.Count(); ++i) buffer[static_cast<std::size_t>(i)].Distance *= length;
    return hits.Count();
}

}  // namespace

// Moves the line into the shape's axes, picks a test by the shape's type and turns the normal
// back. On a miss share keeps its value, but normal may not.
bool MeetRay(const btCollisionShape& shape, const btTransform& pose, const btVector3& from, const btVector3& to,
             float& share, btVector3& normal) {
    const btVector3 localFrom = pose.invXform(from), localTo = pose.invXform(to);
    const btVector3 way = localTo - localFrom;
    bool met = false;
    switch (shape.getShapeType()) {
        case BOX_SHAPE_PROXYTYPE:
            met = MeetBox(static_cast<const btBoxShape&>(shape).getHalfExtentsWithMargin(), localFrom, way, share,
                          normal);
            break;
        case SPHERE_SHAPE_PROXYTYPE:
            met = MeetBall(btVector3(0, 0, 0), static_cast<const btSphereShape&>(shape).getRadius(), localFrom, way,
                           share, normal);
            break;
        case CAPSULE_SHAPE_PROXYTYPE: {
            const auto& capsule = static_cast<const btCapsuleShape&>(shape);
            met = MeetCapsule(capsule.getUpAxis(), capsule.getHalfHeight(), capsule.getRadius(), localFrom, way, share,
                              normal);
            break;
        }
        case TRIANGLE_MESH_SHAPE_PROXYTYPE: {
            MeshRay ray(localFrom, localTo, share);
            const_cast<btBvhTriangleMeshShape&>(static_cast<const btBvhTriangleMeshShape&>(shape))
                .performRaycast(&ray, localFrom, localTo);
            met = ray.IsHit;
            share = ray.m_hitFraction;
            normal = ray.Normal;
            break;
        }
        default: {
            HullRay ray;
            ray.m_flags = btTriangleRaycastCallback::kF_UseGjkConvexCastRaytest;
            ray.m_closestHitFraction = share;
            btCollisionObject object;
            const btTransform atOrigin = btTransform::getIdentity();
            btCollisionWorld::rayTestSingle(btTransform(btQuaternion::getIdentity(), localFrom),
                                            btTransform(btQuaternion::getIdentity(), localTo), &object, &shape,
                                            atOrigin, ray);
            // A hit at 0 doesn't count, in line with the simple shapes, where a start inside is no
            // hit.
            met = ray.IsHit && ray.m_closestHitFraction > 0;
            if (met) share = ray.m_closestHitFraction;
            normal = ray.Normal;
            break;
        }
    }
    if (met) normal = pose.getBasis() * normal;
    return met;
}

// Tries the formulas of MeetSimple first, then MeshBall for a ball or a landing capsule on a mesh,
// and leaves the rest to Bullet's sweep. Unlike MeetRay, it can return true with share 0 for a
// start in touch, which CastSphere drops.
bool MeetSolid(const btConvexShape& solid, const btTransform& from, const btTransform& to, const ColliderPart& part,
               float& share, btVector3& normal, btVector3& point) {
    struct Sweep final : btCollisionWorld::ConvexResultCallback {
        // Returning the unchanged fraction refuses a hit, and the search goes on with the same
        // reach.
        btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool isInWorld) override {
            const btVector3 normal = isInWorld ? result.m_hitNormalLocal : Pose->getBasis() * result.m_hitNormalLocal;
            if (Mesh != nullptr && result.m_localShapeInfo != nullptr &&
                (Pose->getBasis() * Mesh->Normal(result.m_localShapeInfo->m_triangleIndex)).dot(Way) > 0)
                return m_closestHitFraction;  // from behind
            // A face only grazed at the start isn't in its way, and must not hide one that is.
            if (result.m_hitFraction <= 0 && normal.dot(Way) > -0.02f * Way.length()) return m_closestHitFraction;
            m_closestHitFraction = result.m_hitFraction;
            Normal = normal;
            Point = result.m_hitPointLocal;
            IsHit = true;
            return m_closestHitFraction;
        }
        const btTransform* Pose = nullptr;
        const MeshShape* Mesh = nullptr;
        btVector3 Way, Normal{0, 1, 0}, Point{0, 0, 0};
        bool IsHit = false;
    } sweep;
    const btTransform pose = part.Pose();
    if (const std::optional<bool> met = MeetSimple(solid, from, to, *part.Shape, pose, share, normal, point))
        return *met;
    const btVector3 way = to.getOrigin() - from.getOrigin();
    const bool isBall = solid.getShapeType() == SPHERE_SHAPE_PROXYTYPE;
    // An upright capsule falling straight down lands on the ball at its lower end.
    const bool lands = solid.getShapeType() == CAPSULE_SHAPE_PROXYTYPE && from.getBasis()[1][1] == 1 &&
                       static_cast<const btCapsuleShape&>(solid).getUpAxis() == 1 && way.x() == 0 && way.z() == 0 &&
                       way.y() < 0;
    if ((isBall || lands) && part.Shape->getShapeType() == TRIANGLE_MESH_SHAPE_PROXYTYPE) {
        MeshBall ball;
        // Start and end move down alike to the lower cap's centre, so the share found holds for
        // the whole capsule.
        const btVector3 lower(0, lands ? -static_cast<const btCapsuleShape&>(solid).getHalfHeight() : 0, 0);
        ball.From = pose.invXform(from.getOrigin() + lower);
        const btVector3 end = pose.invXform(to.getOrigin() + lower);
        ball.Way = end - ball.From;
        ball.Radius = lands ? static_cast<const btCapsuleShape&>(solid).getRadius()
                            : static_cast<const btSphereShape&>(solid).getRadius();
        ball.Share = share;
        const btVector3 room(ball.Radius, ball.Radius, ball.Radius);
        static_cast<btBvhTriangleMeshShape&>(*part.Shape).performConvexcast(&ball, ball.From, end, -room, room);
        if (!ball.IsHit) return false;
        share = ball.Share;
        normal = pose.getBasis() * ball.Normal;
        point = pose * (ball.From + ball.Way * share - ball.Normal * ball.Radius);
        return true;
    }
    sweep.Pose = &pose;
    sweep.Way = way;
    sweep.m_closestHitFraction = share;
    if (part.Shape->getShapeType() == TRIANGLE_MESH_SHAPE_PROXYTYPE)
        sweep.Mesh = static_cast<const MeshShape*>(static_cast<const btBvhTriangleMeshShape*>(part.Shape.get()));
    // The wrapper gets an object to point at, while the shape and pose come from the part.
    static btCollisionObject standIn;
    const btCollisionObjectWrapper object(nullptr, part.Shape.get(), &standIn, pose, -1, -1);
    btCollisionWorld::objectQuerySingleInternal(&solid, from, to, &object, sweep, 0);
    if (!sweep.IsHit) return false;
    share = sweep.m_closestHitFraction;
    normal = sweep.Normal;
    point = sweep.Point;
    return true;
}

// Returns how many entries of the buffer are filled; those after them stay untouched.
int CastRay(const btVector3& from, const btVector3& direction, float length, const CastFilter& filter,
            std::span<RayHit> buffer) {
    btVector3 way = direction;
    if (!Prepare(way, length, buffer)) return 0;
    PhysicsWorld& world = PhysicsWorld::Get();
    const btVector3 to = from + way;
    world.Sync(filter.Mask, from, to, 0);
    Hits hits(buffer);
    Walk walk(way, filter, hits, [&](const ColliderPart& part, const btTransform& pose) {
        float share = hits.Reach();
        btVector3 normal;
        if (MeetRay(*part.Shape, pose, from, to, share, normal)) hits.Add(part, share, from + way * share, normal);
    });
    world.Boxes().Along(filter.Mask, from, way, btVector3(0, 0, 0), walk);
    return Finish(hits, buffer, way.length());
}

int CastSphere(const btVector3& from, float radius, const btVector3& direction, float length, const CastFilter& filter,
               std::span<RayHit> buffer) {
    btVector3 way = direction;
    if (!Prepare(way, length, buffer)) return 0;
    PhysicsWorld& world = PhysicsWorld::Get();
    world.Sync(filter.Mask, from, from + way, radius);
    Hits hits(buffer);
    // A radius of 0 still gets a tiny ball, while the margin for the trees stays 0.
    const btSphereShape sphere(std::max(radius, 0.0001f));
    const btTransform start(btQuaternion::getIdentity(), from), end(btQuaternion::getIdentity(), from + way);
    const btVector3 margin(radius, radius, radius);
    Walk walk(way, filter, hits, [&](const ColliderPart& part, const btTransform& pose) {
        float share = hits.Reach();
        btVector3 normal, point;
        if (!MeetSolid(sphere, start, end, part, share, normal, point)) return;
        // Drops what the ball touches at the start. MeshBall passes over triangles only grazed
        // there and may report another one of the same mesh, so concave shapes need the overlap
        // test too.
        if (share <= 0 || (part.Shape->isConcave() && Overlaps(sphere, start, *part.Shape, pose))) return;
        hits.Add(part, share, point, normal);
    });
    world.Boxes().Along(filter.Mask, from, way, margin, walk);
    return Finish(hits, buffer, way.length());
}

}  // namespace engine
