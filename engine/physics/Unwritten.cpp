// What physics still owes. Each line goes when its real body comes.
#pragma clang diagnostic ignored "-Wunused-private-field"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CastBatch.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/CharacterJoint.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ConfigurableJoint.h"
#include "engine/physics/HingeJoint.h"
#include "engine/physics/Joint.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RagdollRig.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/physics/WheelCollider.h"

namespace engine {

struct ColliderPart {};
struct BodyPart {};
struct JointPart {};
struct JointSettings {};
DESCRIBE(Collider)
Collider::~Collider() = default;
void Collider::SetTrigger(bool) { Unwritten("Collider::SetTrigger"); }
void Collider::SetFriction(float) { Unwritten("Collider::SetFriction"); }
void Collider::SetBounciness(float) { Unwritten("Collider::SetBounciness"); }
RigidBody* Collider::Body() const { Unwritten("Collider::Body"); }
Bounds Collider::WorldBounds() const { Unwritten("Collider::WorldBounds"); }
Vector3 Collider::ClosestPoint(Vector3) const { Unwritten("Collider::ClosestPoint"); }
Collider::Collider() = default;
void Collider::OnEnabled() {}
void Collider::OnDisabled() {}
void Collider::OnDestroyed() {}
void Collider::Reshape() { Unwritten("Collider::Reshape"); }
DESCRIBE(BoxCollider)
void BoxCollider::SetCentre(Vector3) { Unwritten("BoxCollider::SetCentre"); }
void BoxCollider::SetSize(Vector3) { Unwritten("BoxCollider::SetSize"); }
btCollisionShape* BoxCollider::MakeShape(Vector3, bool, Place&) const { Unwritten("BoxCollider::MakeShape"); }
DESCRIBE(SphereCollider)
void SphereCollider::SetCentre(Vector3) { Unwritten("SphereCollider::SetCentre"); }
void SphereCollider::SetRadius(float) { Unwritten("SphereCollider::SetRadius"); }
btCollisionShape* SphereCollider::MakeShape(Vector3, bool, Place&) const { Unwritten("SphereCollider::MakeShape"); }
DESCRIBE(CapsuleCollider)
void CapsuleCollider::SetCentre(Vector3) { Unwritten("CapsuleCollider::SetCentre"); }
void CapsuleCollider::SetRadius(float) { Unwritten("CapsuleCollider::SetRadius"); }
void CapsuleCollider::SetHeight(float) { Unwritten("CapsuleCollider::SetHeight"); }
void CapsuleCollider::SetDirection(Axis) { Unwritten("CapsuleCollider::SetDirection"); }
btCollisionShape* CapsuleCollider::MakeShape(Vector3, bool, Place&) const { Unwritten("CapsuleCollider::MakeShape"); }
DESCRIBE(MeshCollider)
void MeshCollider::SetMesh(std::vector<Vector3>, std::vector<std::uint32_t>) { Unwritten("MeshCollider::SetMesh"); }
void MeshCollider::SetConvex(bool) { Unwritten("MeshCollider::SetConvex"); }
void MeshCollider::SetCutSize(float) { Unwritten("MeshCollider::SetCutSize"); }
btCollisionShape* MeshCollider::MakeShape(Vector3, bool, Place&) const { Unwritten("MeshCollider::MakeShape"); }
DESCRIBE(RigidBody)
RigidBody::RigidBody() = default;
RigidBody::~RigidBody() = default;
void RigidBody::SetMass(float) { Unwritten("RigidBody::SetMass"); }
void RigidBody::SetDrag(float) { Unwritten("RigidBody::SetDrag"); }
void RigidBody::SetAngularDrag(float) { Unwritten("RigidBody::SetAngularDrag"); }
void RigidBody::SetUsesGravity(bool) { Unwritten("RigidBody::SetUsesGravity"); }
void RigidBody::SetKinematic(bool) { Unwritten("RigidBody::SetKinematic"); }
void RigidBody::SetInterpolation(Interpolation) { Unwritten("RigidBody::SetInterpolation"); }
void RigidBody::SetCollisionDetection(CollisionDetection) { Unwritten("RigidBody::SetCollisionDetection"); }
void RigidBody::SetConstraints(std::uint32_t) { Unwritten("RigidBody::SetConstraints"); }
Vector3 RigidBody::CentreOfMass() const { Unwritten("RigidBody::CentreOfMass"); }
void RigidBody::SetCentreOfMass(Vector3) { Unwritten("RigidBody::SetCentreOfMass"); }
void RigidBody::ResetCentreOfMass() { Unwritten("RigidBody::ResetCentreOfMass"); }
Vector3 RigidBody::Inertia() const { Unwritten("RigidBody::Inertia"); }
void RigidBody::SetInertia(Vector3) { Unwritten("RigidBody::SetInertia"); }
void RigidBody::ResetInertia() { Unwritten("RigidBody::ResetInertia"); }
Vector3 RigidBody::Velocity() const { Unwritten("RigidBody::Velocity"); }
void RigidBody::SetVelocity(Vector3) { Unwritten("RigidBody::SetVelocity"); }
Vector3 RigidBody::AngularVelocity() const { Unwritten("RigidBody::AngularVelocity"); }
void RigidBody::SetAngularVelocity(Vector3) { Unwritten("RigidBody::SetAngularVelocity"); }
Vector3 RigidBody::VelocityAt(Vector3) const { Unwritten("RigidBody::VelocityAt"); }
Vector3 RigidBody::WorldCentreOfMass() const { Unwritten("RigidBody::WorldCentreOfMass"); }
Vector3 RigidBody::Position() const { Unwritten("RigidBody::Position"); }
void RigidBody::SetPosition(Vector3) { Unwritten("RigidBody::SetPosition"); }
Quaternion RigidBody::Rotation() const { Unwritten("RigidBody::Rotation"); }
void RigidBody::SetRotation(Quaternion) { Unwritten("RigidBody::SetRotation"); }
void RigidBody::MoveTo(Vector3) { Unwritten("RigidBody::MoveTo"); }
void RigidBody::RotateTo(Quaternion) { Unwritten("RigidBody::RotateTo"); }
void RigidBody::AddForce(Vector3, ForceMode) { Unwritten("RigidBody::AddForce"); }
void RigidBody::AddForceAt(Vector3, Vector3, ForceMode) { Unwritten("RigidBody::AddForceAt"); }
void RigidBody::AddTorque(Vector3, ForceMode) { Unwritten("RigidBody::AddTorque"); }
void RigidBody::AddExplosionForce(float, Vector3, float, float, ForceMode) {
    Unwritten("RigidBody::AddExplosionForce");
}
void RigidBody::Sleep() { Unwritten("RigidBody::Sleep"); }
void RigidBody::Wake() { Unwritten("RigidBody::Wake"); }
bool RigidBody::IsSleeping() const { Unwritten("RigidBody::IsSleeping"); }
void RigidBody::OnEnabled() {}
void RigidBody::OnDisabled() {}
void RigidBody::OnDestroyed() {}
DESCRIBE(CharacterController)
void CharacterController::Move(Vector3) { Unwritten("CharacterController::Move"); }
void CharacterController::SetCentre(Vector3) { Unwritten("CharacterController::SetCentre"); }
void CharacterController::SetRadius(float) { Unwritten("CharacterController::SetRadius"); }
void CharacterController::SetHeight(float) { Unwritten("CharacterController::SetHeight"); }
void CharacterController::SetDetectsCollisions(bool) { Unwritten("CharacterController::SetDetectsCollisions"); }
btCollisionShape* CharacterController::MakeShape(Vector3, bool, Place&) const {
    Unwritten("CharacterController::MakeShape");
}
void CharacterController::OnDisabled() {}
DESCRIBE(WheelFriction)
DESCRIBE(WheelCollider)
bool WheelCollider::GetHit(WheelHit&) const { Unwritten("WheelCollider::GetHit"); }
void WheelCollider::WorldPose(Vector3&, Quaternion&) const { Unwritten("WheelCollider::WorldPose"); }
void WheelCollider::SetSubsteps(float, int, int) { Unwritten("WheelCollider::SetSubsteps"); }
void WheelCollider::OnEnabled() {}
void WheelCollider::OnDisabled() {}
DESCRIBE(Joint)
Joint::~Joint() = default;
RigidBody* Joint::Body() const { Unwritten("Joint::Body"); }
void Joint::Begin() { Unwritten("Joint::Begin"); }
Joint::Joint() = default;
void Joint::OnEnabled() {}
void Joint::OnDisabled() {}
void Joint::OnDestroyed() {}
DESCRIBE(HingeLimits)
DESCRIBE(HingeSpring)
DESCRIBE(HingeJoint)
float HingeJoint::Angle() const { Unwritten("HingeJoint::Angle"); }
void HingeJoint::Fill(JointSettings&) const { Unwritten("HingeJoint::Fill"); }
DESCRIBE(JointLimit)
DESCRIBE(JointSpring)
DESCRIBE(CharacterJoint)
void CharacterJoint::Fill(JointSettings&) const { Unwritten("CharacterJoint::Fill"); }
DESCRIBE(ConfigurableJoint)
void ConfigurableJoint::Fill(JointSettings&) const { Unwritten("ConfigurableJoint::Fill"); }
CastBatch::CastBatch() = default;
CastBatch::~CastBatch() = default;
void CastBatch::AddRay(Vector3, Vector3, float, std::uint32_t, Triggers) { Unwritten("CastBatch::AddRay"); }
void CastBatch::AddSphere(Vector3, float, Vector3, float, std::uint32_t, Triggers) {
    Unwritten("CastBatch::AddSphere");
}
void CastBatch::Schedule() { Unwritten("CastBatch::Schedule"); }
bool CastBatch::IsFinished() const { Unwritten("CastBatch::IsFinished"); }
std::span<const RayHit> CastBatch::Complete() { Unwritten("CastBatch::Complete"); }
void CastBatch::Run() { Unwritten("CastBatch::Run"); }
DESCRIBE(RagdollRig)
void RagdollRig::Build(std::span<Transform* const>, float) { Unwritten("RagdollRig::Build"); }
void RagdollRig::Simulate() { Unwritten("RagdollRig::Simulate"); }
void RagdollRig::FollowPose() { Unwritten("RagdollRig::FollowPose"); }
int Physics::Raycast(Vector3, Vector3, float, std::uint32_t, std::span<RayHit>, Triggers) {
    Unwritten("Physics::Raycast");
}
int Physics::SphereCast(Vector3, float, Vector3, float, std::uint32_t, std::span<RayHit>, Triggers) {
    Unwritten("Physics::SphereCast");
}
int Physics::OverlapSphere(Vector3, float, std::uint32_t, std::span<Collider*>, Triggers) {
    Unwritten("Physics::OverlapSphere");
}
int Physics::OverlapBox(Vector3, Vector3, Quaternion, std::uint32_t, std::span<Collider*>, Triggers) {
    Unwritten("Physics::OverlapBox");
}
void Physics::SyncTransforms() { Unwritten("Physics::SyncTransforms"); }
Vector3 Physics::Gravity() { Unwritten("Physics::Gravity"); }
void Physics::SetGravity(Vector3) { Unwritten("Physics::SetGravity"); }
bool Physics::LayersCollide(int, int) { Unwritten("Physics::LayersCollide"); }
void Physics::SetLayersCollide(int, int, bool) { Unwritten("Physics::SetLayersCollide"); }
void Physics::Step(float) { Unwritten("Physics::Step"); }
void Physics::ShowBetweenSteps(float) { Unwritten("Physics::ShowBetweenSteps"); }
void Physics::DeliverEvents() { Unwritten("Physics::DeliverEvents"); }
void Physics::Reset() { Unwritten("Physics::Reset"); }

}  // namespace engine
