/*
 * Ties a collider to its part in the simulation, which exists while the collider is enabled.
 * OnEnabled creates the part and has it built, OnDisabled removes and frees it, and setters
 * rebuild it through Reshape, which does nothing without a part. The queries sync the world and
 * place the limb first, then read shape and pose.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/Overlap.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

DESCRIBE(Collider, _isTrigger, _friction, _bounciness)

Collider::Collider() = default;
Collider::~Collider() {
    // The world must let go of the part before the unique_ptr frees it.
    if (_part != nullptr) PhysicsWorld::Get().Remove(*_part);
    PhysicsWorld::Forget(*this);
}

void Collider::OnEnabled() {
    _part = std::make_unique<ColliderPart>(*this);
    _part->IsCharacter = IsCharacter();
    PhysicsWorld::Get().Build(*_part);
}
void Collider::OnDisabled() {
    if (_part == nullptr) return;
    GetTransform().Unwatch(*_part);
    PhysicsWorld::Get().Remove(*_part);
    _part.reset();
}

/// Triggers it was in report that it left while it is still valid.
void Collider::OnDestroyed() { PhysicsWorld::Get().DeliverEvents(); }

void Collider::Reshape() {
    if (_part != nullptr) PhysicsWorld::Get().Build(*_part);
}

void Collider::SetTrigger(bool trigger) {
    if (_isTrigger == trigger) return;
    _isTrigger = trigger;
    Reshape();
}
void Collider::SetFeltLayers(std::uint32_t mask) {
    if (_feltLayers == mask) return;
    _feltLayers = mask;
    Reshape();
}
void Collider::SetFriction(float friction) {
    _friction = friction;
    Reshape();
}

RigidBody* Collider::Body() const {
    // The search begins at its own object and passes over a body without a simulation part, so one
    // further up can take its place.
    for (const Transform* t = &GetTransform(); t != nullptr; t = t->Parent())
        if (RigidBody* body = t->Object().Get<RigidBody>(); body != nullptr && body->_part != nullptr) return body;
    return nullptr;
}

Bounds Collider::WorldBounds() const {
    if (_part == nullptr) return {GetTransform().Position(), GetTransform().Position()};
    PhysicsWorld::Get().Sync();
    if (_part->Body != nullptr) PhysicsWorld::Get().PlaceLimb(*_part->Body);
    // Even an enabled collider may have no shape, as MakeShape can return null; the result is then
    // an empty box at the object's position.
    if (_part->Shape == nullptr) return {GetTransform().Position(), GetTransform().Position()};
    btVector3 low, high;
    _part->Shape->getAabb(_part->Pose(), low, high);
    return {FromBullet(low), FromBullet(high)};
}

Vector3 Collider::ClosestPoint(Vector3 point) const {
    if (_part == nullptr) return GetTransform().Position();
    PhysicsWorld::Get().Sync();
    if (_part->Body != nullptr) PhysicsWorld::Get().PlaceLimb(*_part->Body);
    if (_part->Shape == nullptr) return GetTransform().Position();
    return FromBullet(engine::ClosestPoint(*_part->Shape, _part->Pose(), ToBullet(point)));
}

}  // namespace engine
