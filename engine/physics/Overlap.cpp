/*
 * Tests whether two shapes overlap and finds the point of a shape nearest to a given one. Overlaps
 * compares spheres by distance and runs a GJK search on the Difference of convex pairs; for a
 * concave second shape it repeats that search for the triangles near the first shape until one is
 * hit. ClosestPoint has direct formulas for spheres, boxes and capsules, visits the triangles of
 * concave shapes and leaves the rest to Bullet's solver. Both take poses in the world and do part
 * of their arithmetic in a shape's own space.
 */
#include "engine/physics/Overlap.h"

#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include "engine/physics/Bullet.h"

namespace engine {
namespace {

/// Two convex solids overlap exactly if their difference contains the origin. Points of its surface are gathered until
/// they enclose the origin, or until one direction proves that it is outside.
class Difference {
public:
    Difference(const btConvexShape& a, const btTransform& poseA, const btConvexShape& b, const btTransform& poseB)
        : _a(a), _b(b), _poseA(poseA), _poseB(poseB) {}

    bool ContainsOrigin() {
        btVector3 direction = _poseB.getOrigin() - _poseA.getOrigin();
        // Shapes at the same place offer no direction to start with, and any other serves as well.
        if (direction.length2() < 1e-8f) direction.setValue(1, 0, 0);
        _corners[0] = Support(direction);
        _count = 1;
        direction = -_corners[0];
        for (int round = 0; round < 32; ++round) {
            const float length = direction.length();
            if (length < 1e-9f) return true;  // the origin is on a point, edge or face
            direction /= length;
            const btVector3 corner = Support(direction);
            // Even the farthest point in this direction does not pass the origin, so a plane
            // separates the origin from the difference. Passing it by no more than the tolerance
            // counts as apart.
            if (corner.dot(direction) <= 1e-6f) return false;
            // Moves the corners up so that the newest is at 0, as the tests in Reduce expect.
            // Reduce leaves at most three when the search goes on, so there is room for the new
            // one.
            for (int i = _count; i > 0; --i) _corners[i] = _corners[i - 1];
            _corners[0] = corner;
            ++_count;
            if (Reduce(direction)) return true;
        }
        return false;  // round shapes that touch: closer and closer, never inside
    }

private:
    btVector3 Support(const btVector3& direction) const {
        // A vector times a matrix is multiplied by the transpose, which turns the world's
        // direction into the shape's space. The farthest point of one shape minus the farthest of
        // the other in the opposite direction is the farthest point of the difference.
        return _poseA * _a.localGetSupportingVertex(direction * _poseA.getBasis()) -
               _poseB * _b.localGetSupportingVertex(-direction * _poseB.getBasis());
    }

    // Keeps the corners nearest to the origin, newest first, and finds the direction towards it.
    bool Reduce(btVector3& direction) {
        if (_count == 2) return Line(direction);
        if (_count == 3) return Triangle(direction);
        return Tetrahedron(direction);
    }
    bool Line(btVector3& direction) {
        const btVector3 ab = _corners[1] - _corners[0], ao = -_corners[0];
        if (ab.dot(ao) > 0) {
            // Perpendicular to the edge, towards the origin: a = (1, 0, 0) and b = (-1, -1, 0)
            // give (-1, 2, 0). If the origin is on the edge, this is zero, which the next round
            // takes as an overlap.
            direction = ab.cross(ao).cross(ab);
        } else {
            _count = 1;
            direction = ao;
        }
        return false;
    }
    bool Triangle(btVector3& direction) {
        const btVector3 a = _corners[0], b = _corners[1], c = _corners[2];
        const btVector3 ab = b - a, ac = c - a, ao = -a, abc = ab.cross(ac);
        // This product lies in the triangle's plane and points outwards across the edge ac, so a
        // positive result puts the origin beyond that edge.
        if (abc.cross(ac).dot(ao) > 0) {
            if (ac.dot(ao) > 0) {
                _corners[1] = c;
                _count = 2;
                direction = ac.cross(ao).cross(ac);
                return false;
            }
            // Beyond ac but not alongside it: the edge ab or the newest corner is nearest, which
            // Line decides.
            _count = 2;
            return Line(direction);
        }
        if (ab.cross(abc).dot(ao) > 0) {
            _count = 2;
            return Line(direction);
        }
        // The origin is above or below the triangle. The corners are put in the order whose normal
        // faces it, and Tetrahedron relies on this to have its faces point outwards.
        if (abc.dot(ao) > 0) {
            direction = abc;
        } else {
            _corners[1] = c;
            _corners[2] = b;
            direction = -abc;
        }
        return false;
    }
    bool Tetrahedron(btVector3& direction) {
        const btVector3 a = _corners[0], b = _corners[1], c = _corners[2], d = _corners[3];
        const btVector3 ao = -a;
        // The three faces at the newest corner are tested in turn, and one with the origin beyond
        // it is handed to Triangle. The fourth face needs no test, as the search left it towards
        // the origin.
        if ((b - a).cross(c - a).dot(ao) > 0) {
            _count = 3;
            return Triangle(direction);
        }
        if ((c - a).cross(d - a).dot(ao) > 0) {
            // In this order the normal of the remaining triangle still points outwards.
            _corners[1] = c;
            _corners[2] = d;
            _count = 3;
            return Triangle(direction);
        }
        if ((d - a).cross(b - a).dot(ao) > 0) {
            _corners[1] = d;
            _corners[2] = b;
            _count = 3;
            return Triangle(direction);
        }
        return true;
    }

    // These are references, so the shapes and poses have to exist as long as the search runs.
    const btConvexShape &_a, &_b;
    const btTransform &_poseA, &_poseB;
    btVector3 _corners[5];
    int _count = 0;
};

class TouchedTriangles final : public btTriangleCallback {
public:
    TouchedTriangles(const btConvexShape& shape, const btTransform& pose, const btTransform& meshPose)
        : _shape(shape), _pose(pose), _meshPose(meshPose) {}
    void processTriangle(btVector3* corners, int, int) override {
        // The walk over the mesh cannot be stopped from here, so after a hit the remaining
        // triangles are passed over.
        if (Found) return;
        btTriangleShape triangle(corners[0], corners[1], corners[2]);
        // Support points include the margin, which would make the triangle thicker than it is.
        triangle.setMargin(0);
        Found = Difference(_shape, _pose, triangle, _meshPose).ContainsOrigin();
    }
    bool Found = false;

private:
    const btConvexShape& _shape;
    const btTransform &_pose, &_meshPose;
};

}  // namespace

// Six dot products tell whether p is nearest to a corner, an edge or the face. A value of vc, vb
// or va that is not positive puts p on or beyond the edge ab, ac or bc.
btVector3 NearestOnTriangle(const btVector3& p, const btVector3& a, const btVector3& b, const btVector3& c) {
    const btVector3 ab = b - a, ac = c - a, ap = p - a;
    const float d1 = ab.dot(ap), d2 = ac.dot(ap);
    if (d1 <= 0 && d2 <= 0) return a;
    const btVector3 bp = p - b;
    const float d3 = ab.dot(bp), d4 = ac.dot(bp);
    if (d3 >= 0 && d4 <= d3) return b;
    const float vc = d1 * d4 - d3 * d2;
    // For a = (0, 0, 0), b = (4, 0, 0) and p = (1, -2, 0), d1 is 4 and d3 is -12, so the result is
    // a quarter of the way along ab.
    if (vc <= 0 && d1 >= 0 && d3 <= 0) return a + ab * (d1 / (d1 - d3));
    const btVector3 cp = p - c;
    const float d5 = ab.dot(cp), d6 = ac.dot(cp);
    if (d6 >= 0 && d5 <= d6) return c;
    const float vb = d5 * d2 - d1 * d6;
    if (vb <= 0 && d2 >= 0 && d6 <= 0) return a + ac * (d2 / (d2 - d6));
    const float va = d3 * d6 - d5 * d4;
    if (va <= 0 && d4 - d3 >= 0 && d5 - d6 >= 0) return b + (c - b) * ((d4 - d3) / ((d4 - d3) + (d5 - d6)));
    // Only the face is left, and the areas become weights. With a = (0, 0, 0), b = (4, 0, 0), c =
    // (0, 4, 0) and p = (1, 1, 5), va is 128 and the others 64, which gives (1, 1, 0).
    const float whole = 1 / (va + vb + vc);
    return a + ab * (vb * whole) + ac * (vc * whole);
}

bool Overlaps(const btConvexShape& a, const btTransform& poseA, const btCollisionShape& b, const btTransform& poseB) {
    if (a.getShapeType() == SPHERE_SHAPE_PROXYTYPE && b.getShapeType() == SPHERE_SHAPE_PROXYTYPE) {
        const float reach =
            static_cast<const btSphereShape&>(a).getRadius() + static_cast<const btSphereShape&>(b).getRadius();
        // Spheres that just touch do not overlap, as the comparison is strict.
        return (poseA.getOrigin() - poseB.getOrigin()).length2() < reach * reach;
    }
    if (b.isConvex()) return Difference(a, poseA, static_cast<const btConvexShape&>(b), poseB).ContainsOrigin();
    // Shapes that are neither convex nor concave, such as compounds, count as not overlapping.
    if (!b.isConcave()) return false;
    btVector3 low, high;
    // The bounds of the first shape in the mesh's space keep the walk to triangles near it.
    a.getAabb(poseB.inverseTimes(poseA), low, high);
    TouchedTriangles triangles(a, poseA, poseB);
    static_cast<const btConcaveShape&>(b).processAllTriangles(&triangles, low, high);
    return triangles.Found;
}

// A point inside a convex shape is returned unchanged. A concave shape counts as a surface without
// an inside, so there the result is on a triangle.
btVector3 ClosestPoint(const btCollisionShape& shape, const btTransform& pose, const btVector3& point) {
    const btVector3 local = pose.inverse() * point;
    switch (shape.getShapeType()) {
        case SPHERE_SHAPE_PROXYTYPE: {
            const float radius = static_cast<const btSphereShape&>(shape).getRadius();
            return local.length2() <= radius * radius ? point : pose * (local.normalized() * radius);
        }
        case BOX_SHAPE_PROXYTYPE: {
            const btVector3 half = static_cast<const btBoxShape&>(shape).getHalfExtentsWithMargin();
            btVector3 nearest = local;
            // Clamps each axis by itself: with half extents of 1, (3, 0.5, -2) becomes (1, 0.5,
            // -1).
            nearest.setMax(-half);
            nearest.setMin(half);
            return pose * nearest;
        }
        case CAPSULE_SHAPE_PROXYTYPE: {
            const auto& capsule = static_cast<const btCapsuleShape&>(shape);
            btVector3 middle(0, 0, 0);
            const int up = capsule.getUpAxis();
            // The nearest point of the line between the centres of both caps; seen from there, the
            // capsule is like a sphere.
            middle[up] = btClamped(local[up], -capsule.getHalfHeight(), capsule.getHalfHeight());
            const btVector3 way = local - middle;
            const float radius = capsule.getRadius();
            return way.length2() <= radius * radius ? point : pose * (middle + way.normalized() * radius);
        }
        default:
            break;
    }
    if (shape.isConcave()) {
        struct Nearest final : btTriangleCallback {
            void processTriangle(btVector3* c, int, int) override {
                const btVector3 candidate = NearestOnTriangle(From, c[0], c[1], c[2]);
                const float distance = (candidate - From).length2();
                if (distance >= Distance) return;
                Distance = distance;
                Best = candidate;
            }
            btVector3 From, Best{0, 0, 0};
            float Distance = BT_LARGE_FLOAT;
        } nearest;
        // Starting with the point itself means that a mesh without triangles returns it.
        nearest.From = nearest.Best = local;
        btVector3 low, high;
        // The bounds of the whole mesh in its own space, so that no triangle is left out.
        shape.getAabb(btTransform::getIdentity(), low, high);
        static_cast<const btConcaveShape&>(shape).processAllTriangles(&nearest, low, high);
        return pose * nearest.Best;
    }
    // A sphere without radius stands for the point. Distance fails if the point is inside the
    // shape, and then the point is its own nearest one.
    btSphereShape dot(0);
    btGjkEpaSolver2::sResults result;
    const btTransform at(btQuaternion::getIdentity(), point);
    if (!btGjkEpaSolver2::Distance(&static_cast<const btConvexShape&>(shape), pose, &dot, at, pose.getOrigin() - point,
                                   result))
        return point;
    return result.witnesses[0];
}

}  // namespace engine
