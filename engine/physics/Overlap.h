#pragma once

class btConvexShape;
class btCollisionShape;
class btTransform;
class btVector3;

namespace engine {

/// Whether two solids share space; touching is not enough. The second may be a mesh: its triangles count, not what lies
/// between them.
bool Overlaps(const btConvexShape& a, const btTransform& poseA, const btCollisionShape& b, const btTransform& poseB);
/// The point of a solid that is nearest to this one; the point itself when it lies inside.
btVector3 ClosestPoint(const btCollisionShape& shape, const btTransform& pose, const btVector3& point);
btVector3 NearestOnTriangle(const btVector3& point, const btVector3& a, const btVector3& b, const btVector3& c);

}  // namespace engine
