#pragma once
// For the sources of this folder alone.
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

/// Where a ray first meets the outside of a shape: the share of the way, and the normal. False: not at all, or it
/// starts inside, or comes from behind.
bool MeetRay(const btCollisionShape& shape, const btTransform& pose, const btVector3& from, const btVector3& to,
             float& share, btVector3& normal);
/// Meets a solid that moves without turning; tells also where it touches. One that overlaps from the start: share 0.
bool MeetSolid(const btConvexShape& solid, const btTransform& from, const btTransform& to, const ColliderPart& part,
               float& share, btVector3& normal, btVector3& point);

}  // namespace engine
