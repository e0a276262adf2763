// What physics still owes. Each line goes when its real body comes.
#include "engine/base/Errors.h"
#include "engine/physics/Physics.h"

namespace engine {

int Physics::Raycast(Vector3, Vector3, float, std::uint32_t, std::span<RayHit>, Triggers) { Unwritten("Physics::Raycast"); }
int Physics::SphereCast(Vector3, float, Vector3, float, std::uint32_t, std::span<RayHit>, Triggers) { Unwritten("Physics::SphereCast"); }
int Physics::OverlapSphere(Vector3, float, std::uint32_t, std::span<Collider*>, Triggers) { Unwritten("Physics::OverlapSphere"); }
int Physics::OverlapBox(Vector3, Vector3, Quaternion, std::uint32_t, std::span<Collider*>, Triggers) { Unwritten("Physics::OverlapBox"); }
void Physics::SyncTransforms() { Unwritten("Physics::SyncTransforms"); }

}  // namespace engine
