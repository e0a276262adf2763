/*
 * Runs the simulation's steps and keeps scene transforms and Bullet's objects in agreement.
 * Changes from the scene wait in lists until Build makes the parts anew or Follow moves them.
 * Prepare readies the bodies for a step; Simulate runs it, writes the results to the transforms
 * and looks for contacts and triggers. Between steps, ShowBetweenSteps writes poses on the way
 * from the previous step to the last one, and ShowTrueWay puts the simulated poses back. _step,
 * compared with a part's MovedIn, tells what has just moved.
 */
#include "engine/physics/PhysicsWorld.h"

#include <BulletCollision/CollisionDispatch/btCompoundCollisionAlgorithm.h>
#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>

#include <algorithm>
#include <cmath>

#include "engine/loop/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/LayerPairs.h"
#include "engine/physics/MeshShape.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {
namespace {

constexpr float TeleportDistance = 2;  // m in one step; a kinematic body that moves further doesn't sweep there

// The mesh is cast to MeshShape unchecked, so every triangle mesh used as an object's shape in
// this world has to be one.
void FinishEdges(const btCollisionObjectWrapper* part) {
    const btCollisionShape* shape = part->getCollisionObject()->getCollisionShape();
    if (shape->getShapeType() != TRIANGLE_MESH_SHAPE_PROXYTYPE) return;
    static_cast<const MeshShape*>(static_cast<const btBvhTriangleMeshShape*>(shape))->FinishEdges();
}
bool AdjustMeshEdges(btManifoldPoint& point, const btCollisionObjectWrapper* a, int partA, int indexA,
                     const btCollisionObjectWrapper* b, int partB, int indexB) {
    // The edge data has to be ready before Bullet reads it. btAdjustInternalEdgeContacts takes its
    // first object for the mesh and does nothing if that isn't a triangle, so both orders are
    // tried. It corrects normals at inner edges, where a body sliding over a flat mesh would
    // otherwise catch.
    for (const btCollisionObjectWrapper* part : {a, b}) FinishEdges(part);
    btAdjustInternalEdgeContacts(point, a, b, partA, indexA);
    btAdjustInternalEdgeContacts(point, b, a, partB, indexB);
    return true;
}
// Takes the place of Bullet's product: frictions of 0.2 and 0.6 give 0.4 instead of 0.12.
btScalar MeanFriction(const btCollisionObject* a, const btCollisionObject* b) {
    return (a->getFriction() + b->getFriction()) * 0.5f;
}
// The bouncier side decides: 0 and 0.5 give 0.5, where Bullet's product would give 0.
btScalar HigherRestitution(const btCollisionObject* a, const btCollisionObject* b) {
    return std::max(a->getRestitution(), b->getRestitution());
}
// Decides for single shapes within bodies, whose proxies carry the layers of all their solids
// together. Shapes know their collider through the user pointer set in Make; without one the pair
// is let through. For layers 2 and 5 it tests bit 5 of LayerMasks[2]. One direction is enough, as
// ResetLayers and SetLayersCollide change both.
bool ChildLayersCollide(const btCollisionShape* a, const btCollisionShape* b) {
    const auto* partA = static_cast<const ColliderPart*>(a->getUserPointer());
    const auto* partB = static_cast<const ColliderPart*>(b->getUserPointer());
    return partA == nullptr || partB == nullptr ||
           (PhysicsWorld::Get().LayerMasks[partA->Layer] >> partB->Layer & 1) != 0;
}
}  // namespace

// Leaves out the scale, which a Bullet transform can't hold; colliders get it through their
// shapes.
btTransform PoseOf(const Transform& transform) { return PoseOf(transform.Position(), transform.Rotation()); }

// ---- which pairs can touch

namespace {

BoxTrees::Kind KindOf(const btCollisionObject& object) {
    using Kind = BoxTrees::Kind;
    // An object without a collider part is a body. A collider without a body counts as still until
    // its first move sets HasMoved, which is why Follow refreshes its proxy at that moment.
    const ColliderPart* part = ColliderOf(object);
    if (part == nullptr) return object.isStaticOrKinematicObject() ? Kind::Carried : Kind::Simulated;
    const bool moves = part->IsCharacter || part->Body != nullptr || part->HasMoved;
    if (part->IsTrigger) return moves ? Kind::MovingTrigger : Kind::StillTrigger;
    return moves ? Kind::Carried : Kind::Still;
}

btDefaultCollisionConstructionInfo Pools() {
    btDefaultCollisionConstructionInfo sizes;
    sizes.m_defaultMaxPersistentManifoldPoolSize = 1024;  // a full street needs some 800; any more get their own memory
    return sizes;
}

}  // namespace

/// A step goes through the simulation's lists a dozen times, and of thousands of things few move: meanwhile the lists
/// contain only those.
struct PhysicsWorld::World final : btDiscreteDynamicsWorld {
    using btDiscreteDynamicsWorld::btDiscreteDynamicsWorld;
    int stepSimulation(btScalar seconds, int most, btScalar fixed) override {
        // Kinematic bodies take part only while active, and PrepareBodies puts those that didn't
        // move to sleep. Simulated ones stay in even when asleep, since the step itself may wake
        // them.
        _moving.clear();
        _simulated.clear();
        for (int i = 0; i < m_nonStaticRigidBodies.size(); ++i) {
            btRigidBody* body = m_nonStaticRigidBodies[i];
            const bool isSimulated = !body->isKinematicObject();
            if (isSimulated || body->isActive()) _moving.push_back(body);
            if (isSimulated) _simulated.push_back(body);
        }
        // The index is the place in m_collisionObjects, so the short list keeps the order of the
        // full one.
        std::ranges::sort(_simulated, {}, [](const auto* object) { return object->getWorldArrayIndex(); });
        // Until the lists are exchanged back after the step they are incomplete, so nothing may be
        // added to or removed from the world during it.
        const int bodies = Exchange(m_nonStaticRigidBodies, _moving, static_cast<int>(_moving.size()));
        const int objects = Exchange(m_collisionObjects, _simulated, static_cast<int>(_simulated.size()));
        const int steps = btDiscreteDynamicsWorld::stepSimulation(seconds, most, fixed);
        Exchange(m_nonStaticRigidBodies, _moving, bodies);
        Exchange(m_collisionObjects, _simulated, objects);
        return steps;
    }
    // Derives a kinematic body's velocity from the way between its interpolation transform and its
    // present one: 0.1 m in a step of 0.02 s gives 5 m/s. Place and PrepareBodies set up these two
    // transforms.
    void saveKinematicState(btScalar seconds) override {
        for (int i = 0; i < m_nonStaticRigidBodies.size(); ++i) {
            if (m_nonStaticRigidBodies[i]->isKinematicObject()) m_nonStaticRigidBodies[i]->saveKinematicState(seconds);
        }
    }
    /// Only things moved by the simulation itself need new bounds in each step. All others got them when they were
    /// placed.
    void updateAabbs() override {
        for (int i = 0; i < m_collisionObjects.size(); ++i) {
            if (m_collisionObjects[i]->isActive()) updateSingleAabb(m_collisionObjects[i]);
        }
    }

private:
    /// Exchanges the beginning of the list with these, and gives it a new length. Returns the former one.
    template <class T> static int Exchange(btAlignedObjectArray<T*>& list, std::vector<T*>& with, int length) {
        const int before = list.size();
        // Swapping keeps the displaced entries: [a b c d] with [b d] becomes [b d c d] of length
        // 2, while the vector holds [a b]. The second call swaps them back and restores length 4.
        // The tail survives because shortening the array neither frees nor overwrites it.
        for (std::size_t i = 0; i < with.size(); ++i) std::swap(list[static_cast<int>(i)], with[i]);
        list.resizeNoInitialize(length);
        return before;
    }
    std::vector<btRigidBody*> _moving;
    std::vector<btCollisionObject*> _simulated;
};

/// Limbs that follow a pose push with infinite weight: a person walking against a parked car, or running against one
/// that rolls slowly, would shove it away. A moving car is stopped by them.
static bool IsLeanedAgainst(const btCollisionObject& heavy, const btCollisionObject& limb) {
    constexpr float HeavyInverse = 1 / 300.0f, Standing = 0.3f, Rolling = 2;  // 1/kg, m/s
    const BodyPart *person = BodyOf(limb), *thing = BodyOf(heavy);
    if (person == nullptr || person->Limbs == nullptr || !person->IsKinematic || thing == nullptr) return false;
    const btRigidBody& body = *thing->Body;
    // The limbs' speed sets the limit. Somebody walking at 1.5 m/s doesn't push a car of 1200 kg
    // that is slower than that; for a standing person the limit is 0.3 m/s, for one running at 5
    // m/s it is 2. Things of 300 kg or less are pushed as usual.
    const float slow = std::clamp(person->Limbs->Way.length() / Clock::FixedStep(), Standing, Rolling);
    return body.getInvMass() > 0 && body.getInvMass() < HeavyInverse &&
           body.getLinearVelocity().length2() < slow * slow;
}

// ---- the world

void PhysicsWorld::Reset() {
    if (s_current == nullptr) return;
    PhysicsWorld& world = *s_current;
    world._events.clear();
    world._points.clear();
    world.Gravity = {0, -9.81f, 0};
    world.ResetLayers();
    world.SyncsByItself = true;
    // Colliders that still exist refer to parts of it, so it is only deleted once there are none.
    const bool isEmpty = world._bodies.empty() && world._world->getNumCollisionObjects() == 0 &&
                         world._pending.empty() && world._pendingBodies.empty();
    if (!isEmpty) return;
    delete s_current;
    s_current = nullptr;
}

BodyPart* PhysicsWorld::PartOf(const RigidBody& body) { return body._part.get(); }
ColliderPart* PhysicsWorld::PartOf(const Collider& collider) { return collider._part.get(); }

PhysicsWorld::PhysicsWorld()
    : _configuration(std::make_unique<btDefaultCollisionConfiguration>(Pools())),
      _dispatcher(std::make_unique<btCollisionDispatcher>(_configuration.get())),
      _broadphase(std::make_unique<BoxTrees>(&KindOf)),
      _solver(std::make_unique<btSequentialImpulseConstraintSolver>()),
      _world(std::make_unique<World>(_dispatcher.get(), _broadphase.get(), _solver.get(), _configuration.get())) {
    s_current = this;
    ResetLayers();
    // Bodies sliding over a mesh keep several contact points per step, and don't sink in.
    _configuration->setConvexConvexMultipointIterations(4, 4);
    _world->setGravity(btVector3(0, 0, 0));  // each body has its own
    _world->setForceUpdateAllAabbs(false);
    btContactSolverInfo& solver = _world->getSolverInfo();
    solver.m_numIterations = 10;
    solver.m_splitImpulse = true;
    solver.m_splitImpulsePenetrationThreshold = 0;  // otherwise overlap would add to the impulse that damage is
                                                    // calculated from
    gContactAddedCallback = &AdjustMeshEdges;
    // These callbacks are global variables of Bullet and get no world passed in, so they apply to
    // the whole process, and code that needs the world reaches it through s_current or Get.
    gCalculateCombinedFrictionCallback = &MeanFriction;
    gCalculateCombinedRestitutionCallback = &HigherRestitution;
    gCompoundChildShapePairCallback = &ChildLayersCollide;
    // Seconds that a body has to stay below its sleeping thresholds before it may fall asleep.
    gDeactivationTime = 0.6f;
    // Called for each overlapping pair. Pairs with a trigger are only noted, without calculating
    // contacts. For limbs leaning against something heavy the pair's contacts are thrown away, as
    // those from an earlier step would go on pushing.
    _dispatcher->setNearCallback(
        [](btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info) {
            const auto* a = static_cast<const btCollisionObject*>(pair.m_pProxy0->m_clientObject);
            const auto* b = static_cast<const btCollisionObject*>(pair.m_pProxy1->m_clientObject);
            const ColliderPart *partA = ColliderOf(*a), *partB = ColliderOf(*b);
            if ((partA != nullptr && partA->IsTrigger) || (partB != nullptr && partB->IsTrigger))
                s_current->_triggerPairs.emplace_back(a, b);
            else if (IsLeanedAgainst(*a, *b) || IsLeanedAgainst(*b, *a))
                s_current->_broadphase->getOverlappingPairCache()->cleanOverlappingPair(pair, &dispatcher);
            else
                btCollisionDispatcher::defaultNearCallback(pair, dispatcher, info);
        });
}
PhysicsWorld::~PhysicsWorld() = default;

void PhysicsWorld::SetGravity(const btVector3& gravity) {
    Gravity = gravity;
    // The list contains only bodies that have been made, so Body is set. Sleeping ones are woken,
    // or they would hang where the old gravity left them. Kinematic bodies get the new value in
    // AddToWorld once they are simulated.
    for (BodyPart* part : _bodies)
        if (part->Owner->UsesGravity() && part->IsDynamic()) {
            part->Body->setGravity(gravity);
            part->Body->activate(true);
        }
}

void PhysicsWorld::ResetLayers() {
    std::fill(std::begin(LayerMasks), std::end(LayerMasks), ~0u);
    for (const LayerPairs& pairs : LayersApart)
        for (int other = 0; other < 32; ++other) {
            // Layers pass through each other in both directions: with One = 3 and bit 5 set,
            // LayerMasks[3] loses bit 5 and LayerMasks[5] loses bit 3.
            if ((pairs.PassesThrough >> other & 1) == 0) continue;
            const auto one = static_cast<int>(pairs.One);
            LayerMasks[one] &= ~(1u << other);
            LayerMasks[other] &= ~(1u << one);
        }
}

void PhysicsWorld::SetLayersCollide(int a, int b, bool collide) {
    const auto set = [collide](std::uint32_t& mask, int layer) {
        mask = collide ? mask | 1u << layer : mask & ~(1u << layer);
    };
    set(LayerMasks[a], b);
    set(LayerMasks[b], a);
    Sync();
    // Existing pairs are updated too.
    for (int i = 0; i < _world->getNumCollisionObjects(); ++i) {
        btCollisionObject& object = *_world->getCollisionObjectArray()[i];
        btBroadphaseProxy& proxy = *object.getBroadphaseHandle();
        // The mask is put together as in AddToWorld. A body's group can have several bits, one for
        // each layer of its solids, so the masks of all these layers are united.
        std::uint32_t mask = 0;
        for (int layer = 0; layer < 32; ++layer)
            if ((static_cast<std::uint32_t>(proxy.m_collisionFilterGroup) >> layer & 1) != 0) mask |= LayerMasks[layer];
        if (const ColliderPart* part = ColliderOf(object)) mask &= part->Owner->FeltLayers();
        if (static_cast<std::uint32_t>(proxy.m_collisionFilterMask) == mask) continue;
        // Written to the proxy first, because refreshing creates a new proxy from the old one's
        // group and mask, and its pairs are then found afresh.
        proxy.m_collisionFilterMask = static_cast<int>(mask);
        _world->refreshBroadphaseProxy(&object);
    }
}

// ---- transforms to the simulation

void PhysicsWorld::Build(ColliderPart& part) {
    if (part.IsPending) return;
    part.IsPending = true;
    _pending.push_back(&part);
}
void PhysicsWorld::Build(BodyPart& part) {
    if (part.IsPending) return;
    part.IsPending = true;
    _pendingBodies.push_back(&part);
}

void PhysicsWorld::Build() {
    // Reading transforms or making parts may lead back here; the flag keeps such a call from
    // working on the same lists.
    if (_isSyncing) return;
    _isSyncing = true;
    // Colliders come first, because making them queues their bodies. Indices are used because a
    // list may grow during the loop, and IsPending is cleared before Make so that a part can be
    // queued again.
    for (std::size_t i = 0; i < _pending.size(); ++i) {
        ColliderPart& part = *_pending[i];
        part.IsPending = false;
        Make(part);
    }
    _pending.clear();
    for (std::size_t i = 0; i < _pendingBodies.size(); ++i) {
        BodyPart& part = *_pendingBodies[i];
        part.IsPending = false;
        Make(part);
    }
    _pendingBodies.clear();
    _isSyncing = false;
}

void PhysicsWorld::Follow() {
    if (_isSyncing) return;
    _isSyncing = true;
    // Bodies go first, since a collider's new pose is worked out from the pose of its body.
    for (std::size_t i = 0; i < _placedBodies.size(); ++i) {
        _placedBodies[i]->IsWaiting = false;
        Follow(*_placedBodies[i]);
    }
    _placedBodies.clear();
    for (std::size_t i = 0; i < _placed.size(); ++i) {
        _placed[i]->IsWaiting = false;
        Follow(*_placed[i]);
    }
    _placed.clear();
    _isSyncing = false;
}
void PhysicsWorld::Follow(ColliderPart& part) {
    // Without a shape there is no object either, as Make returned early.
    if (part.Shape == nullptr) return;
    const btTransform pose = PoseOf(part.Owner->GetTransform()) * part.Local;
    if (part.Body != nullptr) {
        const btTransform inBody = PoseOf(part.Body->Owner->GetTransform()).inverseTimes(pose);
        // A collider that merely moved along with its body keeps its relative pose, within 0.1 mm,
        // and needs nothing here; MoveTriggers takes care of triggers.
        const bool isSame = (inBody.getOrigin() - part.InBody.getOrigin()).length2() < 1e-8f &&
                            std::abs(inBody.getRotation().dot(part.InBody.getRotation())) > 0.999999f;
        if (isSame) return;
        part.InBody = inBody;
        if (!part.IsTrigger) {
            // A solid that moved within its body changes the centre of mass, the inertia and the
            // compound, so the body is made anew.
            Make(*part.Body);
            return;
        }
    }
    btCollisionObject& object = *part.Object;
    const bool isSolid = !part.IsTrigger && !part.IsCharacter;
    // Wakes the bodies at the old place, which may lose their support, and the call at the end
    // those at the new place.
    if (isSolid && object.getBroadphaseHandle() != nullptr) WakeAround(object);
    object.setWorldTransform(part.Body != nullptr && part.Body->Body != nullptr ? part.Body->Pose() * part.InBody
                                                                                : pose);
    part.MovedIn = _step;
    if (part.IsTrigger) SearchLimbs(part);
    if (object.getBroadphaseHandle() == nullptr) return;
    if (!part.HasMoved) {
        part.HasMoved = true;
        _world->refreshBroadphaseProxy(&object);
    }
    Bound(object);
    if (isSolid) WakeAround(object);
}

void PhysicsWorld::Follow(BodyPart& part) {
    if (part.Body == nullptr) return;
    const btTransform pose = PoseOf(part.Owner->GetTransform());
    // Compared with what was last written to the transform, not with the simulated pose. A body
    // shown between two steps differs from its simulated pose without having been moved by anyone.
    if ((pose.getOrigin() - part.Shown.getOrigin()).length2() < 1e-10f &&
        std::abs(pose.getRotation().dot(part.Shown.getRotation())) > 0.9999999f)
        return;
    Place(part, pose, true);
    part.Shown = pose;
}

void PhysicsWorld::Place(BodyPart& part, const btTransform& pose, bool sweeps) {
    btRigidBody& body = *part.Body;
    const btTransform target = part.ToSimulation(pose);
    // With sweeping, 0.1 m in a step of 0.02 s becomes a speed of 5 m/s. A jump of 3 m would
    // become 150 m/s and fling away whatever is touched, so beyond 2 m both transforms are set
    // alike and no speed results.
    const bool isFar =
        (target.getOrigin() - body.getWorldTransform().getOrigin()).length2() > TeleportDistance * TeleportDistance;
    body.setWorldTransform(target);
    // A kinematic body's speed is derived from this movement.
    if (!part.Owner->IsKinematic() || isFar || !sweeps) body.setInterpolationWorldTransform(target);
    // Both ends of the shown way are now here, so the body doesn't glide from its old place.
    // PrepareBodies sets Previous back afterwards where gliding is wanted.
    part.Previous = pose;
    part.IsShownBetween = false;
    part.MovedIn = _step;
    if (!part.Owner->IsKinematic()) body.updateInertiaTensor();
    body.activate(true);
    if (body.getBroadphaseHandle() != nullptr) Bound(body);
    MoveTriggers(part);
}

/// People's limbs and capsules move a little every frame: with a margin around them they rarely change their place in
/// the tree.
void PhysicsWorld::Bound(btCollisionObject& object) {
    if (!object.isStaticOrKinematicObject()) {
        _world->updateSingleAabb(&object);
        return;
    }
    constexpr float Room = 0.2f;  // m
    btVector3 low, high;
    object.getCollisionShape()->getAabb(object.getWorldTransform(), low, high);
    btBroadphaseProxy& proxy = *object.getBroadphaseHandle();
    const btVector3 below = low - proxy.m_aabbMin, above = proxy.m_aabbMax - high;
    // Nothing to do while the exact box still fits into the stored one. Bounds from 0 to 1 are
    // stored as -0.2 to 1.2: a move by 0.15 stays inside, one by 0.25 reaches 1.25 and gets new
    // bounds.
    if (below[below.minAxis()] >= 0 && above[above.minAxis()] >= 0) return;
    const btVector3 room(Room, Room, Room);
    _broadphase->setAabb(&proxy, low - room, high + room, _dispatcher.get());
}

// Moves the simulated body and its transform together. WriteTransform also records the pose as
// shown, so Follow won't take it for another move.
void PhysicsWorld::PlaceWithTransform(BodyPart& part, const btTransform& pose) {
    Place(part, pose, true);
    WriteTransform(part, pose);
}

// Triggers have objects of their own, unlike solids, which move as part of the body's shape.
void PhysicsWorld::MoveTriggers(BodyPart& part) {
    if (part.Triggers.empty()) return;
    const btTransform pose = part.Pose();
    for (ColliderPart* trigger : part.Triggers) {
        if (trigger->Object == nullptr) continue;
        trigger->Object->setWorldTransform(pose * trigger->InBody);
        trigger->MovedIn = _step;
        SearchLimbs(*trigger);
        if (trigger->Object->getBroadphaseHandle() != nullptr) Bound(*trigger->Object);
    }
}

// ---- one step

void PhysicsWorld::Prepare(float seconds) {
    Sync();
    PlaceLimbsThatMeet();
    PlaceLimbsAhead(seconds);
    UpdateJoints();
    // Comes last, because a kinematic body that hasn't been placed by now in this step is stopped
    // and put to sleep.
    PrepareBodies(seconds);
}

void PhysicsWorld::Simulate(float seconds) {
    Sync();
    // The near callback fills the list during the step, so it has to be empty before.
    _triggerPairs.clear();
    // With 0 as the most substeps, Bullet makes a single step of exactly this length.
    _world->stepSimulation(seconds, 0);
    WriteTransforms();
    FindContacts();
    FindTriggers();
    BreakJoints();
    // Counted up last, so what moved in this step has MovedIn == _step until here and MovedIn + 1
    // == _step afterwards.
    ++_step;
}

void PhysicsWorld::PrepareBodies(float seconds) {
    for (BodyPart* part : _bodies) {
        if (IsSettled(*part)) continue;
        btRigidBody& body = *part->Body;
        if (part->MovesTo || part->RotatesTo) {
            btTransform pose = part->Pose();
            if (part->MovesTo) pose.setOrigin(part->TargetPosition);
            if (part->RotatesTo) pose.setRotation(part->TargetRotation);
            part->MovesTo = part->RotatesTo = false;
            const btTransform before = part->Pose();
            Place(*part, pose, true);
            // Has to follow Place, which sets Previous to the target.
            part->Previous = before;  // it is shown on its way there
            part->WasMovedTo = true;
        } else {
            part->Previous = part->Pose();
        }
        if (part->Owner->IsKinematic()) {
            if (part->MovedIn != _step) {
                body.setInterpolationWorldTransform(body.getWorldTransform());
                body.setLinearVelocity(btVector3(0, 0, 0));
                body.setAngularVelocity(btVector3(0, 0, 0));
                body.forceActivationState(ISLAND_SLEEPING);
            } else {
                body.forceActivationState(ACTIVE_TAG);
            }
            continue;
        }
        part->VelocityBefore = body.getLinearVelocity();
        if (!body.isActive()) continue;
        const float drag = part->Owner->Drag(), angularDrag = part->Owner->AngularDrag();
        // Drag 0.5 over 0.02 s leaves 0.99 of the speed. With drag 60 the factor would be -0.2, so
        // it is limited to 0 and the body stops instead of turning back.
        if (drag > 0) body.setLinearVelocity(body.getLinearVelocity() * std::max(0.0f, 1 - drag * seconds));
        if (angularDrag > 0)
            body.setAngularVelocity(body.getAngularVelocity() * std::max(0.0f, 1 - angularDrag * seconds));
    }
}

void PhysicsWorld::WriteTransforms() {
    _smooth.clear();
    for (BodyPart* part : _bodies) {
        if (IsSettled(*part)) continue;
        btRigidBody& body = *part->Body;
        if (part->Owner->IsKinematic()) {
            part->VelocityBefore = body.getLinearVelocity();
            // A kinematic body normally follows its transform. Only one sent somewhere through
            // MovesTo or RotatesTo has a new pose to write back.
            if (!part->WasMovedTo) continue;
        } else if (!body.isActive() && part->MovedIn + 1 != _step && !part->WasMovedTo) {
            continue;  // asleep, and already shown where it came to rest
        }
        part->WasMovedTo = false;
        const bool rests = !body.isActive();
        if (!rests) part->MovedIn = _step;
        // A body that came to rest is written at its exact pose once. Moving ones with
        // interpolation wait in _smooth for ShowBetweenSteps.
        if (rests || part->Owner->GetInterpolation() == Interpolation::None) {
            WriteTransform(*part, part->Pose());
            part->IsShownBetween = false;
        } else {
            _smooth.push_back(part);
        }
        MoveTriggers(*part);
    }
}

void PhysicsWorld::WriteTransform(BodyPart& part, const btTransform& pose) {
    // Set only while the transform changes, so that OnMoved can tell the simulation's own writing
    // from a move by the scene.
    _writing = &part;
    part.Owner->GetTransform().SetPose(FromBullet(pose.getOrigin()), FromBullet(pose.getRotation()));
    part.Shown = pose;
    _writing = nullptr;
}

void PhysicsWorld::ShowTrueWay() {
    Sync();
    for (BodyPart* part : _shownBetween) ShowTrueWay(*part);
    _shownBetween.clear();
}
void PhysicsWorld::ShowTrueWay(BodyPart& part) {
    if (part.IsShownBetween) PlaceLimb(part);  // a written transform takes precedence
    // Tested again because PlaceLimb may have placed the body anew, which clears the flag; the old
    // pose must not be written over that.
    if (!part.IsShownBetween) return;
    part.IsShownBetween = false;
    WriteTransform(part, part.Pose());
}

void PhysicsWorld::ShowBetweenSteps(float share) {
    Sync();
    _shownBetween.clear();
    for (BodyPart* part : _smooth) {
        // _step has been counted up since, so with _step = 10 a body that moved in step 9 is
        // shown, and one that last moved in step 8 is left alone.
        if (part->Owner->GetInterpolation() == Interpolation::None || part->MovedIn + 1 < _step) continue;
        PlaceLimb(*part);
        const btTransform pose = part->Pose();
        btTransform between = pose;
        // A share of 0 is the previous step and 1 the last one: from x = 1 to x = 2, a share of
        // 0.25 shows x = 1.25. Only the transform gets this pose; the simulated body stays where
        // it is.
        between.setOrigin(part->Previous.getOrigin().lerp(pose.getOrigin(), share));
        between.setRotation(part->Previous.getRotation().slerp(pose.getRotation(), share));
        WriteTransform(*part, between);
        part->IsShownBetween = true;
        _shownBetween.push_back(part);
    }
}

}  // namespace engine
