#pragma once

class btConvexShape;
class btCollisionShape;
class btTransform;
class btVector3;

namespace engine {

/// Whether two solids share space; touching isn't enough. The second may be a mesh: only its triangles count, not the
/// space between them.
bool Overlaps(const btConvexShape& a, const btTransform& poseA, const btCollisionShape& b, const btTransform& poseB);
/// The solid's nearest point; the given point itself if it is inside.
btVector3 ClosestPoint(const btCollisionShape& shape, const btTransform& pose, const btVector3& point);
btVector3 NearestOnTriangle(const btVector3& point, const btVector3& a, const btVector3& b, const btVector3& c);

}  // namespace engine
