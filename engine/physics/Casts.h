#pragma once
// Only for the sources of this folder.
#include <span>

#include "engine/physics/Bullet.h"
#include "engine/physics/Physics.h"

namespace engine {

struct BodyPart;
struct ColliderPart;

struct CastFilter {
    std::uint32_t Mask = ~0u;
    Triggers Reported = Triggers::Report;
    const BodyPart* Skipped = nullptr;
};

int CastRay(const btVector3& from, const btVector3& direction, float length, const CastFilter& filter,
            std::span<RayHit> hits);
int CastSphere(const btVector3& from, float radius, const btVector3& direction, float length, const CastFilter& filter,
               std::span<RayHit> hits);

/// Where a ray first hits the outside of a shape: the share of its length, and the normal. False: never, or it starts
/// inside, or comes from behind.
bool MeetRay(const btCollisionShape& shape, const btTransform& pose, const btVector3& from, const btVector3& to,
             float& share, btVector3& normal);
/// The same for a solid that moves without turning; also gives the point of contact. If they overlap at the start, the
/// share is 0.
bool MeetSolid(const btConvexShape& solid, const btTransform& from, const btTransform& to, const ColliderPart& part,
               float& share, btVector3& normal, btVector3& point);

}  // namespace engine
