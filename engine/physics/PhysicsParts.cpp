// How the simulation's counterparts of colliders and bodies are made, changed and removed.
#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/physics/CharacterController.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {
namespace {

constexpr float SleepSpeed = 0.06f;  // m/s, of any point of the body

// Estimates the volume from the shape's unrotated bounding box. A sphere fills pi/6, about 0.5236,
// of its box. A capsule of radius 0.5 and total length 2 has a box of 2 and gets 1.4, where the
// exact volume is about 1.31. MakeMass needs only the ratios between a body's solids.
float VolumeOf(const btCollisionShape& shape) {
    btVector3 low, high;
    shape.getAabb(btTransform::getIdentity(), low, high);
    const btVector3 size = high - low;
    const float box = size.x() * size.y() * size.z();
    switch (shape.getShapeType()) {
        case SPHERE_SHAPE_PROXYTYPE:
            return box * 0.5236f;
        case CAPSULE_SHAPE_PROXYTYPE:
            return box * 0.7f;
        default:
            return box;
    }
}

}  // namespace

ColliderPart::ColliderPart(Collider& owner) : Owner(&owner), Id(PhysicsWorld::Get().NextId()) {}
ColliderPart::~ColliderPart() = default;
void ColliderPart::OnMoved() {
    // A waiting part is already in _placed, and a pending one will be made from its present
    // transform anyway, so another entry would only repeat work.
    if (IsWaiting || IsPending) return;
    // When the simulation moves a body, the body's own parts follow automatically.
    PhysicsWorld& world = PhysicsWorld::Get();
    if (world._writing != nullptr && Body == world._writing) {
        Owner->GetTransform().Position();  // read it, or there would be no notice of the next move
        return;
    }
    IsWaiting = true;
    world._placed.push_back(this);
}
void ColliderPart::OnChanged() { PhysicsWorld::Get().Build(*this); }
btTransform ColliderPart::Pose() const {
    if (Object != nullptr) return Object->getWorldTransform();
    return Body != nullptr && Body->Body != nullptr ? Body->Pose() * InBody : InBody;
}

BodyPart::BodyPart(RigidBody& owner) : Owner(&owner), Id(PhysicsWorld::Get().NextId()) {}
BodyPart::~BodyPart() = default;
void BodyPart::OnMoved() {
    if (IsWaiting || IsPending) return;
    // A simulated body below another one (like a ragdoll's limbs) isn't carried along by it.
    PhysicsWorld& world = PhysicsWorld::Get();
    if (world._writing != nullptr && (world._writing == this || IsDynamic())) {
        Owner->GetTransform().Position();  // read it, or there would be no notice of the next move
        return;
    }
    IsWaiting = true;
    if (Limbs == nullptr || IsDynamic()) {
        world._placedBodies.push_back(this);
        return;
    }
    // Kinematic limbs wait in their group's own list, which Follow doesn't go through. The group
    // enters _limbs with its first waiting limb, so it isn't listed twice.
    if (Limbs->Waiting.empty()) world._limbs.push_back(Limbs);
    Limbs->Waiting.push_back(this);
}
void BodyPart::OnChanged() {
    OnMoved();
    for (const auto* parts : {&Solids, &Triggers}) {
        for (ColliderPart* part : *parts) {
            // Colliders that don't watch a transform sit on the body's own object, and this loop
            // passes the change on to them. OnChanged merely queues them, so the two lists stay as
            // they are meanwhile.
            if (!part->IsWatching) part->OnChanged();
        }
    }
}
bool BodyPart::IsDynamic() const { return !Owner->IsKinematic(); }

// ---- colliders

void PhysicsWorld::Watch(ColliderPart& part, bool watches) {
    if (std::exchange(part.IsWatching, watches) == watches) return;
    Transform& transform = part.Owner->GetTransform();
    watches ? transform.Watch(part) : transform.Unwatch(part);
}

// Makes the collider from its owner's present settings, whether or not it existed before. A solid
// of a body becomes part of that body's shape and gets no object; triggers, characters and
// colliders without a body get a static object of their own.
void PhysicsWorld::Make(ColliderPart& part) {
    // Has to come first: it finds the former body through part.Body, which is overwritten below.
    Detach(part);
    Collider& owner = *part.Owner;
    const Transform& transform = owner.GetTransform();
    RigidBody* body = part.IsCharacter ? nullptr : owner.Body();
    part.Layer = owner.Object().Layer();
    part.IsTrigger = owner.IsTrigger();
    part.IsFound = !part.IsCharacter || static_cast<const CharacterController&>(owner).DetectsCollisions();
    part.Body = body != nullptr ? body->_part.get() : nullptr;
    part.Scale = ToBullet(transform.WorldScale());
    Collider::Place place;
    part.Shape.reset(
        owner.MakeShape(FromBullet(part.Scale), part.Body != nullptr || part.IsCharacter || part.IsTrigger, place));
    // Crowds have thousands of limbs, whose parts never move within their bodies.
    Watch(part, part.Shape == nullptr || part.Body == nullptr || &part.Body->Owner->Object() != &owner.Object());
    if (part.Shape == nullptr) return;
    part.Shape->setUserPointer(&part);
    part.Local = PoseOf(place.Centre * FromBullet(part.Scale), place.Rotation);
    const btTransform pose = PoseOf(transform) * part.Local;
    if (part.Body != nullptr) {
        part.InBody = PoseOf(part.Body->Owner->GetTransform()).inverseTimes(pose);
        if (!part.IsTrigger) {
            // Solids stay sorted by Id because MakeMass takes friction and restitution from the
            // first one, which would otherwise depend on the order in which colliders were
            // rebuilt.
            auto& solids = part.Body->Solids;
            solids.insert(std::upper_bound(solids.begin(), solids.end(), &part,
                                           [](const ColliderPart* a, const ColliderPart* b) { return a->Id < b->Id; }),
                          &part);
            // Queued rather than made at once: Build finishes the colliders first, so a body that
            // gains ten solids in one pass is made once for them.
            Build(*part.Body);
            return;
        }
        part.Body->Triggers.push_back(&part);
    }
    part.Object = std::make_unique<btCollisionObject>();
    btCollisionObject& object = *part.Object;
    object.setCollisionShape(part.Shape.get());
    object.setUserPointer(&part);
    object.setUserIndex(KindCollider);
    // An existing body's pose comes from the simulation, since its transform may show a point
    // between two steps.
    object.setWorldTransform(part.Body != nullptr && part.Body->Body != nullptr ? part.Body->Pose() * part.InBody
                                                                                : pose);
    object.setFriction(owner.Friction());
    object.setRestitution(owner.Bounciness());
    int flags = btCollisionObject::CF_STATIC_OBJECT;
    if (part.IsTrigger || part.IsCharacter) flags |= btCollisionObject::CF_NO_CONTACT_RESPONSE;
    // Bullet calls the contact callback, which corrects contacts at inner mesh edges, only for
    // objects with this flag.
    if (part.Shape->isConcave()) flags |= btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK;
    object.setCollisionFlags(flags);
    object.forceActivationState(ISLAND_SLEEPING);
    part.MovedIn = _step;
    AddToWorld(part);
}

void PhysicsWorld::AddToWorld(ColliderPart& part) {
    if (!part.IsFound) return;
    _world->addCollisionObject(part.Object.get(), static_cast<int>(1u << part.Layer),
                               static_cast<int>(LayerMasks[part.Layer] & part.Owner->FeltLayers()));
    if (!part.IsTrigger && !part.IsCharacter && _step > 1) WakeAround(*part.Object);
}

/// Removes the collider from the world and from its body; the part stays and can be rebuilt.
void PhysicsWorld::Detach(ColliderPart& part) {
    if (part.IsSearching) std::erase(_searching, &part);
    part.IsSearching = false;
    if (part.Object != nullptr) {
        if (part.Object->getBroadphaseHandle() != nullptr) {
            // Bodies resting on the collider have to wake, or they would stay asleep in mid-air
            // once it is gone.
            if (!part.IsTrigger && !part.IsCharacter) WakeAround(*part.Object);
            _world->removeCollisionObject(part.Object.get());
        }
        _touches.erase(
            std::remove_if(_touches.begin(), _touches.end(),
                           [&](const Touch& t) { return t.A == part.Object.get() || t.B == part.Object.get(); }),
            _touches.end());
        part.Object.reset();
    }
    if (part.Body != nullptr) {
        std::erase(part.Body->Triggers, &part);
        // A changed count tells that the part was one of the solids, and only then does the body
        // need a new shape. Make is called directly instead of being queued, because this method
        // frees the collider's shape at its end.
        const std::size_t count = part.Body->Solids.size();
        std::erase(part.Body->Solids, &part);
        if (part.Body->Solids.size() != count) {
            // The body's compound must not outlive the collider's shape that it contains.
            if (part.Body->Body != nullptr) Make(*part.Body);
        }
        part.Body = nullptr;
    }
    part.Shape.reset();
}

// Takes the part out for good. Unlike Detach, which rebuilding uses too and which leaves _inside
// alone, it reports TriggerLeft for the pairs that the part belonged to.
void PhysicsWorld::Remove(ColliderPart& part) {
    for (const Inside& inside : _inside)
        if (inside.Trigger == &part || inside.Other == &part)
            Queue(PhysicsEvent::Kind::TriggerLeft, *inside.Trigger, *inside.Other);
    _inside.erase(std::remove_if(_inside.begin(), _inside.end(),
                                 [&](const Inside& i) { return i.Trigger == &part || i.Other == &part; }),
                  _inside.end());
    Detach(part);
    if (part.IsPending) std::erase(_pending, &part);
    if (part.IsWaiting) std::erase(_placed, &part);
    part.IsPending = part.IsWaiting = false;
}

// ---- bodies

void PhysicsWorld::Make(BodyPart& part) {
    RigidBody& owner = *part.Owner;
    // An existing body keeps its Bullet object, and with it its velocity and simulated pose;
    // shape, mass and settings are replaced.
    const bool isNew = part.Body == nullptr;
    // Read before MakeMass changes the centre of mass, around which the simulation's body is
    // built.
    const btTransform pose = isNew ? PoseOf(owner.GetTransform()) : part.Pose();
    if (!isNew) RemoveFromWorld(part);
    if (isNew) {
        part.Body = std::make_unique<btRigidBody>(btRigidBody::btRigidBodyConstructionInfo(1, nullptr, nullptr));
        part.Body->setUserPointer(&part);
        part.Body->setUserIndex(KindBody);
        part.Body->setFlags(part.Body->getFlags() | BT_DISABLE_WORLD_GRAVITY);
        part.Previous = part.Shown = pose;
        if (part.Limbs != nullptr) part.Limbs->Placed = ToBullet(part.Limbs->Middle->Position());
        part.MovedIn = _step;
        _bodies.insert(std::upper_bound(_bodies.begin(), _bodies.end(), &part,
                                        [](const BodyPart* a, const BodyPart* b) { return a->Id < b->Id; }),
                       &part);
    }
    MakeMass(part);
    part.Body->setWorldTransform(part.ToSimulation(pose));
    // Equal transforms mean no movement, so a kinematic body gets no speed from being rebuilt.
    part.Body->setInterpolationWorldTransform(part.Body->getWorldTransform());
    AddToWorld(part);
    for (ColliderPart* trigger : part.Triggers)
        if (trigger->Object != nullptr) trigger->Object->setWorldTransform(pose * trigger->InBody);
}

/// Sets the mass, its centre and the shape around that centre.
void PhysicsWorld::MakeMass(BodyPart& part) {
    const RigidBody& owner = *part.Owner;
    btRigidBody& body = *part.Body;
    float volume = 0;
    btVector3 centre(0, 0, 0);
    for (const ColliderPart* solid : part.Solids) {
        const float share = std::max(VolumeOf(*solid->Shape), 1e-9f);
        volume += share;
        // Solids weigh by volume: volumes of 1 and 3 at x = 0 and x = 4 put the centre at x = 3.
        centre += solid->InBody.getOrigin() * share;
    }
    if (volume > 0) centre /= volume;
    if (owner._centreOfMass) centre = ToBullet(*owner._centreOfMass * owner.GetTransform().WorldScale());
    part.Centre = centre;

    // Bullet takes mass 0 for a static body, so the mass has a lower limit.
    const float mass = std::max(owner.Mass(), 1e-4f);
    btVector3 inertia(0, 0, 0);
    for (const ColliderPart* solid : part.Solids) {
        const float share = mass * std::max(VolumeOf(*solid->Shape), 1e-9f) / volume;
        btVector3 own;
        solid->Shape->calculateLocalInertia(share, own);
        const btMatrix3x3& axes = solid->InBody.getBasis();
        const btVector3 arm = solid->InBody.getOrigin() - centre;
        for (int i = 0; i < 3; ++i) {
            const btVector3 row = axes[i];
            // Turns the shape's own inertia into the body's axes and adds the parallel axis term:
            // a share of 2 kg at arm (3, 0, 0) adds nothing about x, but 2 * 9 = 18 about y and z.
            // Only the diagonal is kept, so the object's axes are taken as the principal ones.
            inertia[i] += row.x() * row.x() * own.x() + row.y() * row.y() * own.y() + row.z() * row.z() * own.z() +
                          share * (arm.length2() - arm[i] * arm[i]);
        }
    }
    if (part.Solids.empty()) inertia.setValue(mass, mass, mass);
    if (owner._inertia) inertia = ToBullet(*owner._inertia);
    part.Inertia = inertia;
    // Small things may still turn slightly when they fall asleep; with large ones the sudden stop would be visible.
    const float size = std::sqrt((inertia.x() + inertia.y() + inertia.z()) / (3 * mass));
    // With a size of 0.1 m the body may fall asleep below 0.6 rad/s, from 1 m on below 0.06, and
    // up to 0.04 m the limit is 1.5.
    body.setSleepingThresholds(SleepSpeed, btClamped(SleepSpeed / size, SleepSpeed, 1.5f));

    const btTransform middle(btQuaternion::getIdentity(), centre);
    // A single unrotated solid at the centre of mass serves as the body's shape directly. The
    // absolute value is needed because a quaternion and its negative are the same rotation.
    if (part.Solids.size() == 1 && (part.Solids[0]->InBody.getOrigin() - centre).length2() < 1e-10f &&
        std::abs(part.Solids[0]->InBody.getRotation().w()) > 0.9999999f) {
        part.Compound.reset();
        body.setCollisionShape(part.Solids[0]->Shape.get());
    } else {
        // With more than eight children the compound gets its own tree. A body without solids ends
        // up here too, with an empty compound, because Bullet adds no body that lacks a shape.
        part.Compound = std::make_unique<btCompoundShape>(part.Solids.size() > 8);
        for (const ColliderPart* solid : part.Solids)
            part.Compound->addChildShape(middle.inverseTimes(solid->InBody), solid->Shape.get());
        body.setCollisionShape(part.Compound.get());
    }
    if (!part.Solids.empty()) {
        body.setFriction(part.Solids[0]->Owner->Friction());
        body.setRestitution(part.Solids[0]->Owner->Bounciness());
    }
}

void PhysicsWorld::AddToWorld(BodyPart& part) {
    const RigidBody& owner = *part.Owner;
    btRigidBody& body = *part.Body;
    const btVector3 velocity = body.getLinearVelocity(), spin = body.getAngularVelocity();
    int flags =
        body.getCollisionFlags() & ~(btCollisionObject::CF_KINEMATIC_OBJECT | btCollisionObject::CF_STATIC_OBJECT);
    part.IsKinematic = owner.IsKinematic();
    if (part.IsKinematic) part.MovedIn = _step;
    // A group's joints enter the simulation with the first limb that isn't kinematic. Clearing the
    // group's list keeps the next such limb from adding them again.
    if (part.Limbs != nullptr && !part.IsKinematic) {
        _joints.insert(_joints.end(), part.Limbs->Joints.begin(), part.Limbs->Joints.end());
        part.Limbs->Joints.clear();
    }
    if (owner.IsKinematic()) {
        // Mass 0 makes Bullet mark the body as static. The flags are set afterwards and without
        // that mark, so the order matters.
        body.setMassProps(0, btVector3(0, 0, 0));
        body.setCollisionFlags(flags | btCollisionObject::CF_KINEMATIC_OBJECT);
        body.setIslandTag(-1);  // only simulated bodies belong to an island
    } else {
        body.setCollisionFlags(flags);
        body.setMassProps(std::max(owner.Mass(), 1e-4f), part.Inertia);
    }
    const std::uint32_t freeze = owner.Constraints();
    const auto may = [freeze](std::uint32_t bit) { return (freeze & bit) == 0 ? 1.0f : 0.0f; };
    body.setLinearFactor({may(FreezePositionX), may(FreezePositionY), may(FreezePositionZ)});
    body.setAngularFactor({may(FreezeRotationX), may(FreezeRotationY), may(FreezeRotationZ)});
    body.updateInertiaTensor();
    if (owner.GetCollisionDetection() == CollisionDetection::Continuous && !owner.IsKinematic()) {
        btVector3 centre;
        float radius = 0;
        body.getCollisionShape()->getBoundingSphere(centre, radius);
        // With a bounding radius of 1 m, a body that moves more than 0.5 m in a step is swept as a
        // sphere of 0.4 m. The threshold of 0 below turns this off.
        body.setCcdMotionThreshold(std::max(radius * 0.5f, 0.01f));
        body.setCcdSweptSphereRadius(std::max(radius * 0.4f, 0.005f));
    } else {
        body.setCcdMotionThreshold(0);
    }
    // The body is a single proxy, so it takes the layers of all its solids and everything that one
    // of them collides with. ChildLayersCollide then sorts out the pairs of shapes. Without solids
    // both stay 0 and the body meets nothing.
    std::uint32_t group = 0, mask = 0;
    for (const ColliderPart* solid : part.Solids) {
        group |= 1u << solid->Layer;
        mask |= LayerMasks[solid->Layer];
    }
    _world->addRigidBody(&body, static_cast<int>(group), static_cast<int>(mask));
    // Bullet turns the acceleration into a force with the body's mass, so this has to follow
    // setMassProps.
    body.setGravity(owner.UsesGravity() && !owner.IsKinematic() ? Gravity : btVector3(0, 0, 0));
    body.setLinearVelocity(velocity * body.getLinearFactor());
    body.setAngularVelocity(spin * body.getAngularFactor());
    body.setInterpolationLinearVelocity(body.getLinearVelocity());
    body.setInterpolationAngularVelocity(body.getAngularVelocity());
}

void PhysicsWorld::RemoveFromWorld(BodyPart& part) {
    if (part.Body->getBroadphaseHandle() == nullptr) return;
    WakeAround(*part.Body);
    for (JointPart* joint : _joints)
        if (joint->Constraint != nullptr && (joint->Own == &part || joint->Other == &part)) {
            _world->removeConstraint(joint->Constraint.get());
            joint->Constraint.reset();
        }
    _world->removeRigidBody(part.Body.get());
}

// Applies changed settings by taking the body out and adding it again, with its shape kept. A
// pending body is skipped because Make will do the same.
void PhysicsWorld::Refresh(BodyPart& part) {
    if (part.Body == nullptr || part.IsPending) return;
    // Read first, because WakeAround in RemoveFromWorld can reach the body itself.
    const bool wasAsleep = !part.Body->isActive();
    RemoveFromWorld(part);
    AddToWorld(part);
    if (!wasAsleep) part.Body->activate(true);
}

void PhysicsWorld::Remove(BodyPart& part) {
    if (part.IsPending) std::erase(_pendingBodies, &part);
    // The body may have switched between kinematic and simulated while it waited, so both lists
    // are searched.
    if (part.IsWaiting) {
        std::erase(_placedBodies, &part);
        if (part.Limbs != nullptr) std::erase(part.Limbs->Waiting, &part);
    }
    part.IsPending = part.IsWaiting = false;
    if (part.Body != nullptr) RemoveFromWorld(part);
    _touches.erase(std::remove_if(_touches.begin(), _touches.end(),
                                  [&](const Touch& t) { return t.A == part.Body.get() || t.B == part.Body.get(); }),
                   _touches.end());
    // A body that was never made isn't listed, and the search then ends at another one or at the
    // end.
    const auto listed = std::ranges::lower_bound(_bodies, part.Id, {}, &BodyPart::Id);
    if (listed != _bodies.end() && *listed == &part) _bodies.erase(listed);
    std::erase(_smooth, &part);
    std::erase(_shownBetween, &part);
    for (JointPart* joint : _joints) {
        if (joint->Own == &part) joint->Own = nullptr;
        if (joint->Other == &part) joint->Other = nullptr;
    }
    // The body's colliders go to the next body above, or are static from now on.
    part.Body.reset();
    for (auto* list : {&part.Solids, &part.Triggers}) {
        for (ColliderPart* collider : *list) {
            // Cleared so that Detach, when the collider is rebuilt later, doesn't reach back to
            // this part, which may be gone by then.
            collider->Body = nullptr;
            Build(*collider);
        }
        list->clear();
    }
}

// Wakes the simulated bodies near the object. The margin of 5 cm on each side catches those that
// merely touch it.
void PhysicsWorld::WakeAround(const btCollisionObject& object) {
    struct Wake final : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            static_cast<btCollisionObject*>(proxy->m_clientObject)->activate(true);
            return true;
        }
    } wake;
    btVector3 low, high;
    object.getCollisionShape()->getAabb(object.getWorldTransform(), low, high);
    const btVector3 margin(0.05f, 0.05f, 0.05f);
    _broadphase->Around(~0u, low - margin, high + margin, wake, BoxTrees::Kind::Simulated);
}

}  // namespace engine
