/*
 * Gives a scene object a body in the physics simulation and translates between the engine's units
 * of thought and Bullet's. The settings live in this component; the simulated body belongs to a
 * BodyPart that exists from OnEnabled to OnDisabled. Most reads and writes go through Simulated,
 * which first brings pending changes into the world and returns nullptr without a body, so callers
 * check it. Changes of mass, centre or inertia queue a rebuild, while others are applied to the
 * existing body or picked up when it is made.
 */
#include "engine/physics/RigidBody.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

DESCRIBE(RigidBody, _centreOfMass, _inertia, _mass, _drag, _angularDrag, _usesGravity, _isKinematic, _interpolation,
         _collisionDetection, _constraints)

namespace {

/// A body that isn't made yet will get its current settings later.
bool IsMade(const std::unique_ptr<BodyPart>& part) { return part != nullptr && part->Body != nullptr; }

}  // namespace

RigidBody::RigidBody() = default;
RigidBody::~RigidBody() {
    OnDisabled();
    PhysicsWorld::Forget(*this);
}

// The limb group is set before the world hears of the part, so a body that joined while disabled
// is built as a limb from the start.
void RigidBody::OnEnabled() {
    _part = std::make_unique<BodyPart>(*this);
    _part->Limbs = _limbs.get();
    GetTransform().Watch(*_part);
    PhysicsWorld::Get().Build(*_part);
    // These were static until now, or belonged to a body further up.
    for (Collider* collider : Object().GetAllInChildren<Collider>()) collider->Reshape();
}
// The transform must stop watching before the part dies, as it was given a reference to it. The
// local pointer keeps the part alive until the world has removed it.
void RigidBody::OnDisabled() {
    if (_part == nullptr) return;
    GetTransform().Unwatch(*_part);
    const std::unique_ptr<BodyPart> part = std::move(_part);  // its colliders look for another one meanwhile
    PhysicsWorld::Get().Remove(*part);
}

// Works before or after enabling. The part holds a plain pointer, so this shared one has to keep
// the group alive.
void RigidBody::Join(std::shared_ptr<LimbGroup> limbs) {
    _limbs = std::move(limbs);
    if (_part != nullptr) _part->Limbs = _limbs.get();
}

// Sync leaves out limbs that follow a pose, so this one is placed explicitly; otherwise callers
// could read an outdated pose.
btRigidBody* RigidBody::Simulated() const {
    if (_part == nullptr) return nullptr;
    PhysicsWorld::Get().Sync();
    PhysicsWorld::Get().PlaceLimb(*_part);
    return _part->Body.get();
}

// An unchanged mass returns early and saves a rebuild.
void RigidBody::SetMass(float mass) {
    if (_mass == mass) return;
    _mass = mass;
    if (_part != nullptr) PhysicsWorld::Get().Build(*_part);
}
void RigidBody::SetDrag(float drag) { _drag = drag; }
void RigidBody::SetAngularDrag(float drag) { _angularDrag = drag; }
// The setting is stored even if there is no body to apply it to. Switching gravity on wakes the
// body, which would otherwise stay asleep in mid-air; switching it off leaves a sleeping one
// asleep.
void RigidBody::SetUsesGravity(bool on) {
    if (_usesGravity == on) return;
    _usesGravity = on;
    if (!IsMade(_part)) return;
    if (btRigidBody* body = Simulated(); body != nullptr && !_isKinematic) {
        body->setGravity(on ? PhysicsWorld::Get().Gravity : btVector3(0, 0, 0));
        if (on) body->activate(true);
    }
}
void RigidBody::SetKinematic(bool kinematic) {
    if (_isKinematic == kinematic) return;
    // It keeps its movement: a limb that followed the pose keeps the pose's speed.
    if (IsMade(_part)) Simulated();
    _isKinematic = kinematic;
    if (!IsMade(_part)) return;
    PhysicsWorld::Get().Refresh(*_part);
    if (!kinematic) _part->Body->activate(true);
}
void RigidBody::SetInterpolation(Interpolation interpolation) {
    _interpolation = interpolation;
    // The transform may be showing an interpolated place, so it is set back to the true pose at
    // once.
    if (_part != nullptr && interpolation == Interpolation::None) PhysicsWorld::Get().ShowTrueWay(*_part);
}
void RigidBody::SetCollisionDetection(CollisionDetection detection) {
    if (_collisionDetection == detection) return;
    _collisionDetection = detection;
    if (IsMade(_part) && Simulated() != nullptr) PhysicsWorld::Get().Refresh(*_part);
}
void RigidBody::SetConstraints(std::uint32_t freeze) {
    if (_constraints == freeze) return;
    _constraints = freeze;
    if (IsMade(_part) && Simulated() != nullptr) PhysicsWorld::Get().Refresh(*_part);
}

// A centre set by hand wins. The calculated one is in metres along the object's axes, so it is
// turned into a world point and from there into the transform's local coordinates.
Vector3 RigidBody::CentreOfMass() const {
    if (_centreOfMass) return *_centreOfMass;
    if (Simulated() == nullptr) return {0, 0, 0};
    return GetTransform().ToLocal(GetTransform().Position() +
                                  FromBullet(quatRotate(ToBullet(GetTransform().Rotation()), _part->Centre)));
}
void RigidBody::SetCentreOfMass(Vector3 local) {
    _centreOfMass = local;
    if (_part != nullptr) PhysicsWorld::Get().Build(*_part);
}
void RigidBody::ResetCentreOfMass() {
    if (!_centreOfMass) return;
    _centreOfMass.reset();
    if (_part != nullptr) PhysicsWorld::Get().Build(*_part);
}
Vector3 RigidBody::Inertia() const {
    if (_inertia) return *_inertia;
    return Simulated() != nullptr ? FromBullet(_part->Inertia) : Vector3{1};
}
void RigidBody::SetInertia(Vector3 inertia) {
    _inertia = inertia;
    if (_part != nullptr) PhysicsWorld::Get().Build(*_part);
}
void RigidBody::ResetInertia() {
    if (!_inertia) return;
    _inertia.reset();
    if (_part != nullptr) PhysicsWorld::Get().Build(*_part);
}

Vector3 RigidBody::Velocity() const {
    const btRigidBody* body = Simulated();
    return body != nullptr ? FromBullet(body->getLinearVelocity()) : Vector3{0};
}
// Kinematic bodies ignore this. The linear factor removes locked directions: with a factor of (1,
// 0, 1), a velocity of (2, 3, 4) becomes (2, 0, 4). Setting zero doesn't wake a sleeping body.
void RigidBody::SetVelocity(Vector3 velocity) {
    btRigidBody* body = Simulated();
    if (body == nullptr || _isKinematic) return;
    body->setLinearVelocity(ToBullet(velocity) * body->getLinearFactor());
    if (velocity != Vector3{0}) body->activate(true);
}
Vector3 RigidBody::AngularVelocity() const {
    const btRigidBody* body = Simulated();
    return body != nullptr ? FromBullet(body->getAngularVelocity()) : Vector3{0};
}
void RigidBody::SetAngularVelocity(Vector3 velocity) {
    btRigidBody* body = Simulated();
    if (body == nullptr || _isKinematic) return;
    body->setAngularVelocity(ToBullet(velocity) * body->getAngularFactor());
    if (velocity != Vector3{0}) body->activate(true);
}
// The arm is measured from the centre of mass, the origin of the simulated body. Turning at (0, 0,
// 2) without linear movement, a point at (1, 0, 0) from it moves at (0, 2, 0).
Vector3 RigidBody::VelocityAt(Vector3 worldPoint) const {
    const btRigidBody* body = Simulated();
    if (body == nullptr) return {0, 0, 0};
    return FromBullet(body->getVelocityInLocalPoint(ToBullet(worldPoint) - body->getWorldTransform().getOrigin()));
}
Vector3 RigidBody::WorldCentreOfMass() const {
    const btRigidBody* body = Simulated();
    return body != nullptr ? FromBullet(body->getWorldTransform().getOrigin()) : GetTransform().Position();
}

// Read from the simulation, because the transform may show a place between two steps.
Vector3 RigidBody::Position() const {
    return Simulated() != nullptr ? FromBullet(_part->Pose().getOrigin()) : GetTransform().Position();
}
// Takes effect at once and keeps the rotation, unlike MoveTo, which only notes a target.
void RigidBody::SetPosition(Vector3 position) {
    if (Simulated() != nullptr) {
        btTransform pose = _part->Pose();
        pose.setOrigin(ToBullet(position));
        PhysicsWorld::Get().PlaceWithTransform(*_part, pose);
    } else {
        GetTransform().SetPosition(position);
    }
}
Quaternion RigidBody::Rotation() const {
    return Simulated() != nullptr ? FromBullet(_part->Pose().getRotation()) : GetTransform().Rotation();
}
void RigidBody::SetRotation(Quaternion rotation) {
    if (Simulated() != nullptr) {
        btTransform pose = _part->Pose();
        pose.setRotation(ToBullet(rotation));
        PhysicsWorld::Get().PlaceWithTransform(*_part, pose);
    } else {
        GetTransform().SetRotation(rotation);
    }
}
// A second call before the target is used replaces the first. Position and rotation have separate
// flags, so either can be given alone.
void RigidBody::MoveTo(Vector3 position) {
    if (Simulated() == nullptr) return;
    _part->MovesTo = true;
    _part->TargetPosition = ToBullet(position);
}
void RigidBody::RotateTo(Quaternion rotation) {
    if (Simulated() == nullptr) return;
    _part->RotatesTo = true;
    _part->TargetRotation = ToBullet(rotation);
}

// Acting at the centre of mass makes the arm zero, so the body gets no spin.
void RigidBody::AddForce(Vector3 force, ForceMode mode) { AddForceAt(force, WorldCentreOfMass(), mode); }
void RigidBody::AddForceAt(Vector3 force, Vector3 worldPoint, ForceMode mode) {
    btRigidBody* body = Simulated();
    if (body == nullptr || _isKinematic || force == Vector3{0}) return;
    body->activate(true);
    btVector3 amount = ToBullet(force);
    // These two modes ignore mass, so it is multiplied in here: an acceleration of 3 on a mass of
    // 4 becomes a force of 12. Bullet collects forces for the step, while impulses change the
    // velocity immediately.
    if (mode == ForceMode::Acceleration || mode == ForceMode::VelocityChange) amount *= _mass;
    const btVector3 arm = ToBullet(worldPoint) - body->getWorldTransform().getOrigin();
    if (mode == ForceMode::Force || mode == ForceMode::Acceleration)
        body->applyForce(amount, arm);
    else
        body->applyImpulse(amount, arm);
}
void RigidBody::AddTorque(Vector3 torque, ForceMode mode) {
    btRigidBody* body = Simulated();
    if (body == nullptr || _isKinematic || torque == Vector3{0}) return;
    body->activate(true);
    const btVector3 amount = ToBullet(torque);
    if (mode == ForceMode::Force) {
        body->applyTorque(amount);
    } else if (mode == ForceMode::Impulse) {
        body->applyTorqueImpulse(amount);
    } else if (mode == ForceMode::VelocityChange) {
        body->setAngularVelocity(body->getAngularVelocity() + amount * body->getAngularFactor());
    } else {
        // An angular acceleration: converted to the torque that this body needs for it.
        const btMatrix3x3& axes = body->getWorldTransform().getBasis();
        // Inertia is given per body axis, so the vector is turned into the body's axes (vector
        // times matrix is the inverse rotation), scaled and turned back. A local (0, 2, 0) with
        // inertia (1, 3, 1) needs a torque of (0, 6, 0).
        const btVector3 local = amount * axes;
        body->applyTorque(axes * (local * _part->Inertia));
    }
}
void RigidBody::AddExplosionForce(float force, Vector3 centre, float radius, float lift, ForceMode mode) {
    if (Simulated() == nullptr) return;
    // Outwards from the surface: the point nearest to the centre is hit.
    Vector3 point = WorldCentreOfMass();
    // Stays infinite if the body has no solid colliders; the centre of mass is then the point hit.
    float nearest = std::numeric_limits<float>::infinity();
    for (const ColliderPart* solid : _part->Solids) {
        const Vector3 candidate = solid->Owner->ClosestPoint(centre);
        const Vector3 way = candidate - centre;
        const float distance = way.x * way.x + way.y * way.y + way.z * way.z;
        if (distance < nearest) {
            nearest = distance;
            point = candidate;
        }
    }
    const float distance = std::isinf(nearest) ? ToBullet(point - centre).length() : std::sqrt(nearest);
    // A radius of zero or less means no limit and no weakening with distance.
    if (radius > 0 && distance > radius) return;
    // Lift tilts the direction upwards before it is normalized, so it adds no strength and doesn't
    // move the point hit.
    btVector3 direction = ToBullet(point - centre) + btVector3(0, lift, 0);
    // Normalizing a vector of almost no length would give unusable numbers, so the direction falls
    // back to the centre of mass and finally to straight up.
    if (direction.length2() < 1e-10f) direction = ToBullet(WorldCentreOfMass() - centre) + btVector3(0, lift, 0);
    if (direction.length2() < 1e-10f) direction.setValue(0, 1, 0);
    // Falls off linearly: at distance 1 of radius 4, a force of 200 becomes 150. At the very edge
    // it is zero and AddForceAt returns without waking the body.
    const float strength = radius > 0 ? 1 - distance / radius : 1;
    AddForceAt(FromBullet(direction.normalized() * (force * strength)), point, mode);
}

// Velocities and collected forces are cleared first, or the body would carry on with them when
// woken.
void RigidBody::Sleep() {
    btRigidBody* body = Simulated();
    if (body == nullptr || _isKinematic) return;
    body->setLinearVelocity(btVector3(0, 0, 0));
    body->setAngularVelocity(btVector3(0, 0, 0));
    body->clearForces();
    body->forceActivationState(ISLAND_SLEEPING);
}
void RigidBody::Wake() {
    if (btRigidBody* body = Simulated(); body != nullptr && !_isKinematic) body->activate(true);
}
// A body that is disabled counts as sleeping.
bool RigidBody::IsSleeping() const {
    const btRigidBody* body = Simulated();
    return body == nullptr || !body->isActive();
}

}  // namespace engine
