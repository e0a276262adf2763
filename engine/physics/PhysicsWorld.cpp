#include "engine/physics/PhysicsWorld.h"

#include <BulletCollision/CollisionDispatch/btCompoundCollisionAlgorithm.h>
#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/base/Recycled.h"
#include "engine/loop/Clock.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/LayerPairs.h"
#include "engine/physics/MeshShape.h"
#include "engine/physics/Overlap.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {
namespace {

PhysicsWorld* world = nullptr;

constexpr float SleepSpeed = 0.06f;    // m/s, of any point of the body
constexpr float TeleportDistance = 2;  // m in one step; a kinematic body that goes further does not sweep there

btTransform PoseOf(const Transform& transform) { return engine::PoseOf(transform.Position(), transform.Rotation()); }

ColliderPart* ColliderOf(const btCollisionObject& object) {
    return object.getUserIndex() == KindCollider ? static_cast<ColliderPart*>(object.getUserPointer()) : nullptr;
}
BodyPart* BodyOf(const btCollisionObject& object) {
    return object.getUserIndex() == KindBody ? static_cast<BodyPart*>(object.getUserPointer()) : nullptr;
}
std::uint32_t IdOf(const btCollisionObject& object) {
    const ColliderPart* part = ColliderOf(object);
    return part != nullptr ? part->Id : BodyOf(object)->Id;
}
std::uint64_t PairKey(std::uint32_t a, std::uint32_t b) { return (std::uint64_t{a} << 32) | b; }

template <class T> void Erase(std::vector<T*>& list, T* item) {
    list.erase(std::remove(list.begin(), list.end(), item), list.end());
}

bool AdjustMeshEdges(btManifoldPoint& point, const btCollisionObjectWrapper* a, int partA, int indexA,
                     const btCollisionObjectWrapper* b, int partB, int indexB) {
    btAdjustInternalEdgeContacts(point, a, b, partA, indexA);
    btAdjustInternalEdgeContacts(point, b, a, partB, indexB);
    return true;
}
btScalar MeanFriction(const btCollisionObject* a, const btCollisionObject* b) {
    return (a->getFriction() + b->getFriction()) * 0.5f;
}
btScalar HigherRestitution(const btCollisionObject* a, const btCollisionObject* b) {
    return std::max(a->getRestitution(), b->getRestitution());
}
bool ChildLayersCollide(const btCollisionShape* a, const btCollisionShape* b) {
    const auto* partA = static_cast<const ColliderPart*>(a->getUserPointer());
    const auto* partB = static_cast<const ColliderPart*>(b->getUserPointer());
    return partA == nullptr || partB == nullptr || (world->LayerMasks[partA->Layer] >> partB->Layer & 1) != 0;
}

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

// ---- which pairs meet at all
// --------------------------------------------------------------------------------------------

struct PhysicsWorld::Filter final : btOverlapFilterCallback {
    struct Side {
        bool IsTrigger, IsCharacter, IsDynamic, Moves;
    };
    static Side SideOf(const btBroadphaseProxy& proxy) {
        const auto& object = *static_cast<const btCollisionObject*>(proxy.m_clientObject);
        if (const ColliderPart* part = ColliderOf(object))
            return {part->IsTrigger, part->IsCharacter, false,
                    part->IsCharacter || part->Body != nullptr || part->HasMoved};
        return {false, false, !object.isStaticOrKinematicObject(), true};
    }
    bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override {
        if ((a->m_collisionFilterGroup & b->m_collisionFilterMask) == 0) return false;
        if ((b->m_collisionFilterGroup & a->m_collisionFilterMask) == 0) return false;
        const Side x = SideOf(*a), y = SideOf(*b);
        if (x.IsTrigger || y.IsTrigger) return x.Moves || y.Moves;
        return x.IsDynamic || y.IsDynamic;
    }
};

/// What the simulation itself moves needs new bounds at each step. All else got them when it was placed.
struct PhysicsWorld::World final : btDiscreteDynamicsWorld {
    using btDiscreteDynamicsWorld::btDiscreteDynamicsWorld;
    void updateAabbs() override {
        for (int i = 0; i < m_collisionObjects.size(); ++i) {
            btCollisionObject& object = *m_collisionObjects[i];
            if (!object.isStaticOrKinematicObject() && object.isActive()) updateSingleAabb(&object);
        }
    }
};

// ---- parts
// ----------------------------------------------------------------------------------------------------------------

ColliderPart::ColliderPart(Collider& owner) : Owner(&owner), Id(PhysicsWorld::Get().NextId()) {}
ColliderPart::~ColliderPart() = default;
void ColliderPart::OnMoved() {
    if (IsWaiting || IsPending) return;
    if (Body != nullptr && &Body->Owner->Object() == &Owner->Object()) return;  // it never moves in its body
    // What the simulation writes moves a body's own parts along by itself.
    if (world->_writing != nullptr && Body == world->_writing) {
        Owner->GetTransform().Position();  // looked at: else nobody tells of the next move
        return;
    }
    IsWaiting = true;
    world->_placed.push_back(this);
}
void ColliderPart::OnChanged() { PhysicsWorld::Get().Build(*this); }
btTransform ColliderPart::Pose() const {
    if (Object != nullptr) return Object->getWorldTransform();
    return Body != nullptr && Body->Body != nullptr ? Body->Pose() * InBody : InBody;
}

LimbGroup::~LimbGroup() {
    if (world != nullptr) Erase(world->_limbs, this);
}

BodyPart::BodyPart(RigidBody& owner) : Owner(&owner), Id(PhysicsWorld::Get().NextId()) {}
BodyPart::~BodyPart() = default;
void BodyPart::OnMoved() {
    if (IsWaiting || IsPending) return;
    // A simulated body below another one (the limbs of a ragdoll) is not carried along by it.
    if (world->_writing != nullptr && (world->_writing == this || IsDynamic())) {
        Owner->GetTransform().Position();  // looked at: else nobody tells of the next move
        return;
    }
    IsWaiting = true;
    if (Limbs == nullptr || IsDynamic()) {
        world->_placedBodies.push_back(this);
        return;
    }
    if (Limbs->Waiting.empty()) world->_limbs.push_back(Limbs);
    Limbs->Waiting.push_back(this);
}
void BodyPart::OnChanged() { OnMoved(); }
bool BodyPart::IsDynamic() const { return !Owner->IsKinematic(); }

// ---- the world
// ------------------------------------------------------------------------------------------------------------

PhysicsWorld& PhysicsWorld::Get() {
    if (world == nullptr) new PhysicsWorld;
    return *world;
}
void PhysicsWorld::Reset() {
    // Colliders that still live hold parts of the old world: it goes only when none is left.
    if (world == nullptr) return;
    world->_events.clear();
    world->_points.clear();
    world->Gravity = {0, -9.81f, 0};
    world->ResetLayers();
    world->SyncsByItself = true;
    if (world->_bodies.empty() && world->_world->getNumCollisionObjects() == 0 && world->_pending.empty() &&
        world->_pendingBodies.empty()) {
        delete world;
        world = nullptr;
    }
}

BodyPart* PhysicsWorld::PartOf(const RigidBody& body) { return body._part.get(); }
ColliderPart* PhysicsWorld::PartOf(const Collider& collider) { return collider._part.get(); }

PhysicsWorld::PhysicsWorld()
    : _configuration(std::make_unique<btDefaultCollisionConfiguration>()),
      _dispatcher(std::make_unique<btCollisionDispatcher>(_configuration.get())),
      _broadphase(std::make_unique<btDbvtBroadphase>()),
      _solver(std::make_unique<btSequentialImpulseConstraintSolver>()),
      _filter(std::make_unique<Filter>()),
      _world(std::make_unique<World>(_dispatcher.get(), _broadphase.get(), _solver.get(), _configuration.get())) {
    world = this;
    ResetLayers();
    // Bodies that slide over a mesh keep more than one contact point a step, and don't sink in.
    _configuration->setConvexConvexMultipointIterations(4, 4);
    _broadphase->getOverlappingPairCache()->setOverlapFilterCallback(_filter.get());
    _world->setGravity(btVector3(0, 0, 0));  // each body has its own
    _world->setForceUpdateAllAabbs(false);
    btContactSolverInfo& solver = _world->getSolverInfo();
    solver.m_numIterations = 10;
    solver.m_splitImpulse = true;
    solver.m_splitImpulsePenetrationThreshold = 0;  // else overlap adds to the impulse that damage is computed from
    gContactAddedCallback = &AdjustMeshEdges;
    gCalculateCombinedFrictionCallback = &MeanFriction;
    gCalculateCombinedRestitutionCallback = &HigherRestitution;
    gCompoundChildShapePairCallback = &ChildLayersCollide;
    gDeactivationTime = 0.6f;
    _dispatcher->setNearCallback(
        [](btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info) {
            const auto* a = static_cast<const btCollisionObject*>(pair.m_pProxy0->m_clientObject);
            const auto* b = static_cast<const btCollisionObject*>(pair.m_pProxy1->m_clientObject);
            const ColliderPart *partA = ColliderOf(*a), *partB = ColliderOf(*b);
            if ((partA != nullptr && partA->IsTrigger) || (partB != nullptr && partB->IsTrigger))
                world->_triggerPairs.emplace_back(a, b);
            else
                btCollisionDispatcher::defaultNearCallback(pair, dispatcher, info);
        });
}
PhysicsWorld::~PhysicsWorld() = default;

void PhysicsWorld::SetGravity(const btVector3& gravity) {
    Gravity = gravity;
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
    // Pairs that exist already follow too.
    for (int i = 0; i < _world->getNumCollisionObjects(); ++i) {
        btCollisionObject& object = *_world->getCollisionObjectArray()[i];
        btBroadphaseProxy& proxy = *object.getBroadphaseHandle();
        std::uint32_t mask = 0;
        for (int layer = 0; layer < 32; ++layer)
            if ((static_cast<std::uint32_t>(proxy.m_collisionFilterGroup) >> layer & 1) != 0) mask |= LayerMasks[layer];
        if (const ColliderPart* part = ColliderOf(object)) mask &= part->Owner->FeltLayers();
        if (static_cast<std::uint32_t>(proxy.m_collisionFilterMask) == mask) continue;
        proxy.m_collisionFilterMask = static_cast<int>(mask);
        _world->refreshBroadphaseProxy(&object);
    }
}

// ---- building
// -------------------------------------------------------------------------------------------------------------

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
    if (_isSyncing) return;
    _isSyncing = true;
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

// ---- limbs that follow a pose

void PhysicsWorld::PlaceLimb(BodyPart& part) {
    if (!part.IsWaiting || part.Limbs == nullptr) return;
    part.IsWaiting = false;
    Erase(part.Limbs->Waiting, &part);
    if (part.Body == nullptr) return;
    // One that nobody looked for some time has no way behind it that could tell its speed: it has the person's.
    const bool wasLost = part.MovedIn + 1 < _step;
    if (wasLost) part.Body->setInterpolationWorldTransform(part.Body->getWorldTransform());
    Follow(part);
    if (!wasLost || part.MovedIn != _step) return;
    btTransform before = part.Body->getWorldTransform();
    before.setOrigin(before.getOrigin() - part.Limbs->Way);
    part.Body->setInterpolationWorldTransform(before);
    part.Body->setLinearVelocity(part.Limbs->Way / Clock::FixedStep());
}

void PhysicsWorld::PlaceLimbs(LimbGroup& limbs) {
    while (!limbs.Waiting.empty()) PlaceLimb(*limbs.Waiting.back());
    limbs.Placed = ToBullet(limbs.Middle->Position());
}

void PhysicsWorld::PlaceAllLimbs() {
    for (LimbGroup* limbs : _limbs) PlaceLimbs(*limbs);
    _limbs.clear();
}

void PhysicsWorld::PlaceLimbs(const btVector3& from, const btVector3& to, float radius, bool alsoLeftBehind) {
    const btVector3 way = to - from;
    const float length = std::max(way.length2(), 1e-12f), reach = LimbGroup::Reach + radius;
    const auto isNear = [&](const btVector3& place) {
        const btVector3 offset = place - from;
        return (offset - way * btClamped(offset.dot(way) / length, 0.0f, 1.0f)).length2() <= reach * reach;
    };
    std::erase_if(_limbs, [&](LimbGroup* limbs) {
        if (!isNear(ToBullet(limbs->Middle->Position())) && !(alsoLeftBehind && isNear(limbs->Placed))) return false;
        PlaceLimbs(*limbs);
        return true;
    });
}

/// Before a step. Near the camera all are exact.
void PhysicsWorld::PlaceLimbsThatMeet() {
    constexpr float Near = 35;  // m
    const Camera* camera = Camera::Main();
    const btVector3 eye = camera == nullptr ? btVector3(0, 0, 0) : ToBullet(camera->GetTransform().Position());
    std::erase_if(_limbs, [&](LimbGroup* limbs) {
        const btVector3 at = ToBullet(limbs->Middle->Position()), way = at - limbs->At;
        limbs->At = at;
        limbs->Way = way.length2() < 1 ? limbs->Way.lerp(way, 0.5f) : btVector3(0, 0, 0);
        if (camera != nullptr && (at - eye).length2() < Near * Near) {
            PlaceLimbs(*limbs);
            return true;
        }
        if (limbs->AsksAgainIn <= _step) {
            constexpr std::uint32_t Pause = 8;  // steps
            limbs->AsksAgainIn = _step + Pause;
            limbs->MayMeet = MayMeet(*limbs);
        }
        if (!limbs->MayMeet) return false;
        PlaceLimbs(*limbs);
        return true;
    });
}

void PhysicsWorld::SearchLimbs(ColliderPart& trigger) {
    const btBroadphaseProxy* proxy = trigger.Object->getBroadphaseHandle();
    constexpr std::uint32_t Limbs = MaskOf(Layer::Ragdoll, Layer::SkillUsing);
    if (proxy != nullptr && (static_cast<std::uint32_t>(proxy->m_collisionFilterMask) & Limbs) != 0)
        _searching.push_back(&trigger);
}

/// Those that a thrown or driving body may reach in this step, and those around triggers that fly about.
void PhysicsWorld::PlaceLimbsAhead(float seconds) {
    for (const ColliderPart* trigger : _searching) {
        const btBroadphaseProxy* proxy = trigger->Object->getBroadphaseHandle();
        if (proxy == nullptr || _limbs.empty()) continue;
        const btVector3 at = trigger->Object->getWorldTransform().getOrigin();
        PlaceLimbs(at, at, (proxy->m_aabbMax - proxy->m_aabbMin).length() / 2, true);
    }
    _searching.clear();
    for (const BodyPart* part : _bodies) {
        if (part->IsKinematic || part->Limbs != nullptr || _limbs.empty() || !part->Body->isActive()) continue;
        const btBroadphaseProxy* proxy = part->Body->getBroadphaseHandle();
        if (proxy == nullptr) continue;
        const btVector3 from = part->Body->getWorldTransform().getOrigin();
        PlaceLimbs(from, from + part->Body->getLinearVelocity() * seconds,
                   (proxy->m_aabbMax - proxy->m_aabbMin).length() / 2, true);
    }
}

/// Whether there is something that limbs push, or a trigger that feels them: where they are, or where they still lie in
/// the simulation.
bool PhysicsWorld::MayMeet(const LimbGroup& limbs) const {
    if (limbs.Waiting.empty() || limbs.Waiting[0]->Body == nullptr) return true;
    const btBroadphaseProxy* own = limbs.Waiting[0]->Body->getBroadphaseHandle();
    if (own == nullptr) return true;
    struct Meeting final : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            if ((proxy->m_collisionFilterGroup & Own->m_collisionFilterMask) == 0 ||
                (Own->m_collisionFilterGroup & proxy->m_collisionFilterMask) == 0)
                return true;
            const auto& object = *static_cast<const btCollisionObject*>(proxy->m_clientObject);
            const ColliderPart* part = ColliderOf(object);
            IsMet = IsMet || (part != nullptr ? part->IsTrigger : !object.isStaticOrKinematicObject());
            return !IsMet;
        }
        const btBroadphaseProxy* Own = nullptr;
        bool IsMet = false;
    } meeting;
    meeting.Own = own;
    btVector3 low = limbs.At, high = low;
    low.setMin(limbs.Placed);
    high.setMax(limbs.Placed);
    const btVector3 room(LimbGroup::Reach, LimbGroup::Reach, LimbGroup::Reach);
    _broadphase->aabbTest(low - room, high + room, meeting);
    return meeting.IsMet;
}

void PhysicsWorld::Make(ColliderPart& part) {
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
    if (part.Shape == nullptr) return;
    part.Shape->setUserPointer(&part);
    part.Local = engine::PoseOf(place.Centre * FromBullet(part.Scale), place.Rotation);
    const btTransform pose = PoseOf(transform) * part.Local;
    if (part.Body != nullptr) {
        part.InBody = PoseOf(part.Body->Owner->GetTransform()).inverseTimes(pose);
        if (!part.IsTrigger) {
            auto& solids = part.Body->Solids;
            solids.insert(std::upper_bound(solids.begin(), solids.end(), &part,
                                           [](const ColliderPart* a, const ColliderPart* b) { return a->Id < b->Id; }),
                          &part);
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
    object.setWorldTransform(part.Body != nullptr && part.Body->Body != nullptr ? part.Body->Pose() * part.InBody
                                                                                : pose);
    object.setFriction(owner.Friction());
    object.setRestitution(owner.Bounciness());
    int flags = btCollisionObject::CF_STATIC_OBJECT;
    if (part.IsTrigger || part.IsCharacter) flags |= btCollisionObject::CF_NO_CONTACT_RESPONSE;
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

/// Takes the collider out of the world and of its body; the part stays and can be made anew.
void PhysicsWorld::Detach(ColliderPart& part) {
    Erase(_searching, &part);
    if (part.Object != nullptr) {
        if (part.Object->getBroadphaseHandle() != nullptr) {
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
        Erase(part.Body->Triggers, &part);
        const std::size_t count = part.Body->Solids.size();
        Erase(part.Body->Solids, &part);
        if (part.Body->Solids.size() != count) {
            // Its shape may not outlive it there.
            if (part.Body->Body != nullptr) Make(*part.Body);
        }
        part.Body = nullptr;
    }
    part.Shape.reset();
}

void PhysicsWorld::Remove(ColliderPart& part) {
    for (const Inside& inside : _inside)
        if (inside.Trigger == &part || inside.Other == &part)
            Queue(PhysicsEvent::Kind::TriggerLeft, *inside.Trigger, *inside.Other);
    _inside.erase(std::remove_if(_inside.begin(), _inside.end(),
                                 [&](const Inside& i) { return i.Trigger == &part || i.Other == &part; }),
                  _inside.end());
    Detach(part);
    if (part.IsPending) Erase(_pending, &part);
    if (part.IsWaiting) Erase(_placed, &part);
    part.IsPending = part.IsWaiting = false;
}

void PhysicsWorld::Make(BodyPart& part) {
    RigidBody& owner = *part.Owner;
    const bool isNew = part.Body == nullptr;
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
    part.Body->setInterpolationWorldTransform(part.Body->getWorldTransform());
    AddToWorld(part);
    for (ColliderPart* trigger : part.Triggers)
        if (trigger->Object != nullptr) trigger->Object->setWorldTransform(pose * trigger->InBody);
}

/// Mass, its centre and the shape, which lies around that centre.
void PhysicsWorld::MakeMass(BodyPart& part) {
    const RigidBody& owner = *part.Owner;
    btRigidBody& body = *part.Body;
    float volume = 0;
    btVector3 centre(0, 0, 0);
    for (const ColliderPart* solid : part.Solids) {
        const float share = std::max(VolumeOf(*solid->Shape), 1e-9f);
        volume += share;
        centre += solid->InBody.getOrigin() * share;
    }
    if (volume > 0) centre /= volume;
    if (owner._centreOfMass) centre = ToBullet(*owner._centreOfMass * owner.GetTransform().WorldScale());
    part.Centre = centre;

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
            inertia[i] += row.x() * row.x() * own.x() + row.y() * row.y() * own.y() + row.z() * row.z() * own.z() +
                          share * (arm.length2() - arm[i] * arm[i]);
        }
    }
    if (part.Solids.empty()) inertia.setValue(mass, mass, mass);
    if (owner._inertia) inertia = ToBullet(*owner._inertia);
    part.Inertia = inertia;
    // Small things may still turn a little when they fall asleep, large ones would be seen to stop.
    const float size = std::sqrt((inertia.x() + inertia.y() + inertia.z()) / (3 * mass));
    body.setSleepingThresholds(SleepSpeed, btClamped(SleepSpeed / size, SleepSpeed, 1.5f));

    const btTransform middle(btQuaternion::getIdentity(), centre);
    if (part.Solids.size() == 1 && (part.Solids[0]->InBody.getOrigin() - centre).length2() < 1e-10f &&
        std::abs(part.Solids[0]->InBody.getRotation().w()) > 0.9999999f) {
        part.Compound.reset();
        body.setCollisionShape(part.Solids[0]->Shape.get());
    } else {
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
    if (owner.IsKinematic()) {
        body.setMassProps(0, btVector3(0, 0, 0));
        body.setCollisionFlags(flags | btCollisionObject::CF_KINEMATIC_OBJECT);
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
        body.setCcdMotionThreshold(std::max(radius * 0.5f, 0.01f));
        body.setCcdSweptSphereRadius(std::max(radius * 0.4f, 0.005f));
    } else {
        body.setCcdMotionThreshold(0);
    }
    std::uint32_t group = 0, mask = 0;
    for (const ColliderPart* solid : part.Solids) {
        group |= 1u << solid->Layer;
        mask |= LayerMasks[solid->Layer];
    }
    _world->addRigidBody(&body, static_cast<int>(group), static_cast<int>(mask));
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

void PhysicsWorld::Refresh(BodyPart& part) {
    if (part.Body == nullptr || part.IsPending) return;
    const bool wasAsleep = !part.Body->isActive();
    RemoveFromWorld(part);
    AddToWorld(part);
    if (!wasAsleep) part.Body->activate(true);
}

void PhysicsWorld::Remove(BodyPart& part) {
    if (part.IsPending) Erase(_pendingBodies, &part);
    if (part.IsWaiting) {
        Erase(_placedBodies, &part);
        if (part.Limbs != nullptr) Erase(part.Limbs->Waiting, &part);
    }
    part.IsPending = part.IsWaiting = false;
    if (part.Body != nullptr) RemoveFromWorld(part);
    _touches.erase(std::remove_if(_touches.begin(), _touches.end(),
                                  [&](const Touch& t) { return t.A == part.Body.get() || t.B == part.Body.get(); }),
                   _touches.end());
    Erase(_bodies, &part);
    Erase(_smooth, &part);
    Erase(_shownBetween, &part);
    for (JointPart* joint : _joints) {
        if (joint->Own == &part) joint->Own = nullptr;
        if (joint->Other == &part) joint->Other = nullptr;
    }
    // Its colliders go to the next body above, or stand still from now on.
    part.Body.reset();
    for (auto* list : {&part.Solids, &part.Triggers}) {
        for (ColliderPart* collider : *list) {
            collider->Body = nullptr;
            Build(*collider);
        }
        list->clear();
    }
}

void PhysicsWorld::WakeAround(const btCollisionObject& object) {
    struct Wake final : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            auto* other = static_cast<btCollisionObject*>(proxy->m_clientObject);
            if (!other->isStaticOrKinematicObject()) other->activate(true);
            return true;
        }
    } wake;
    btVector3 low, high;
    object.getCollisionShape()->getAabb(object.getWorldTransform(), low, high);
    const btVector3 margin(0.05f, 0.05f, 0.05f);
    _broadphase->aabbTest(low - margin, high + margin, wake);
}

// ---- transforms into the simulation
// --------------------------------------------------------------------------------------------

void PhysicsWorld::Follow(ColliderPart& part) {
    if (part.Shape == nullptr) return;
    const btTransform pose = PoseOf(part.Owner->GetTransform()) * part.Local;
    if (part.Body != nullptr) {
        const btTransform inBody = PoseOf(part.Body->Owner->GetTransform()).inverseTimes(pose);
        const bool isSame = (inBody.getOrigin() - part.InBody.getOrigin()).length2() < 1e-8f &&
                            std::abs(inBody.getRotation().dot(part.InBody.getRotation())) > 0.999999f;
        if (isSame) return;
        part.InBody = inBody;
        if (!part.IsTrigger) {
            Make(*part.Body);
            return;
        }
    }
    btCollisionObject& object = *part.Object;
    const bool isSolid = !part.IsTrigger && !part.IsCharacter;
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
    if ((pose.getOrigin() - part.Shown.getOrigin()).length2() < 1e-10f &&
        std::abs(pose.getRotation().dot(part.Shown.getRotation())) > 0.9999999f)
        return;
    Place(part, pose, true);
    part.Shown = pose;
}

void PhysicsWorld::Place(BodyPart& part, const btTransform& pose, bool sweeps) {
    btRigidBody& body = *part.Body;
    const btTransform target = part.ToSimulation(pose);
    const bool isFar =
        (target.getOrigin() - body.getWorldTransform().getOrigin()).length2() > TeleportDistance * TeleportDistance;
    body.setWorldTransform(target);
    // The way from here to there is what gives a kinematic body its speed.
    if (!part.Owner->IsKinematic() || isFar || !sweeps) body.setInterpolationWorldTransform(target);
    part.Previous = pose;
    part.IsShownBetween = false;
    part.MovedIn = _step;
    if (!part.Owner->IsKinematic()) body.updateInertiaTensor();
    body.activate(true);
    if (body.getBroadphaseHandle() != nullptr) Bound(body);
    MoveTriggers(part);
}

/// People's limbs and capsules move a little in every frame: with some room around them they seldom change their place
/// in the tree.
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
    if (below[below.minAxis()] >= 0 && above[above.minAxis()] >= 0) return;
    const btVector3 room(Room, Room, Room);
    _broadphase->setAabb(&proxy, low - room, high + room, _dispatcher.get());
}

void PhysicsWorld::PlaceWithTransform(BodyPart& part, const btTransform& pose) {
    Place(part, pose, true);
    WriteTransform(part, pose);
}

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
// --------------------------------------------------------------------------------------------------------------

void PhysicsWorld::Prepare(float seconds) {
    Sync();
    PlaceLimbsThatMeet();
    PlaceLimbsAhead(seconds);
    UpdateJoints();
    PrepareBodies(seconds);
}

void PhysicsWorld::Simulate(float seconds) {
    Sync();
    _triggerPairs.clear();
    _world->stepSimulation(seconds, 0);
    WriteTransforms();
    FindContacts();
    FindTriggers();
    BreakJoints();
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
            if (!part->WasMovedTo) continue;
        } else if (!body.isActive() && part->MovedIn + 1 != _step && !part->WasMovedTo) {
            continue;  // asleep, and its last way is shown
        }
        part->WasMovedTo = false;
        const bool rests = !body.isActive();
        if (!rests) part->MovedIn = _step;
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
    if (part.IsShownBetween) PlaceLimb(part);  // what was written holds
    if (!part.IsShownBetween) return;
    part.IsShownBetween = false;
    WriteTransform(part, part.Pose());
}

void PhysicsWorld::ShowBetweenSteps(float share) {
    Sync();
    _shownBetween.clear();
    for (BodyPart* part : _smooth) {
        if (part->Owner->GetInterpolation() == Interpolation::None || part->MovedIn + 1 < _step) continue;
        PlaceLimb(*part);
        const btTransform pose = part->Pose();
        btTransform between = pose;
        between.setOrigin(part->Previous.getOrigin().lerp(pose.getOrigin(), share));
        between.setRotation(part->Previous.getRotation().slerp(pose.getRotation(), share));
        WriteTransform(*part, between);
        part->IsShownBetween = true;
        _shownBetween.push_back(part);
    }
}

// ---- contacts and triggers
// ------------------------------------------------------------------------------------------------------

void PhysicsWorld::FindContacts() {
    struct Entry {
        std::uint64_t Key;
        int Order;
        const btPersistentManifold* Manifold;
    };
    ShortList<Entry> entries;
    const int count = _dispatcher->getNumManifolds();
    for (int i = 0; i < count; ++i) {
        const btPersistentManifold* manifold = _dispatcher->getManifoldByIndexInternal(i);
        if (manifold->getNumContacts() == 0) continue;
        const std::uint32_t a = IdOf(*manifold->getBody0()), b = IdOf(*manifold->getBody1());
        entries.push_back({a < b ? PairKey(a, b) : PairKey(b, a), i, manifold});
    }
    std::sort(entries.begin(), entries.end(),
              [](const Entry& a, const Entry& b) { return a.Key != b.Key ? a.Key < b.Key : a.Order < b.Order; });

    _touchesNow.clear();
    auto before = _touches.begin();
    for (std::size_t first = 0, last = 0; first < entries.size(); first = last) {
        while (last < entries.size() && entries[last].Key == entries[first].Key) ++last;
        const std::uint64_t key = entries[first].Key;
        while (before != _touches.end() && before->Key < key) ++before;
        const bool wasTouching = before != _touches.end() && before->Key == key;
        const btCollisionObject* a = entries[first].Manifold->getBody0();
        const btCollisionObject* b = entries[first].Manifold->getBody1();
        if (IdOf(*a) > IdOf(*b)) std::swap(a, b);

        bool touches = false;
        btVector3 impulse(0, 0, 0);  // on a
        const btManifoldPoint* sample = nullptr;
        bool isSampleSwapped = false;
        const auto firstPoint = static_cast<std::uint32_t>(_points.size());
        for (std::size_t i = first; i < last; ++i) {
            const btPersistentManifold& manifold = *entries[i].Manifold;
            const bool isSwapped = manifold.getBody0() != a;
            const float side = isSwapped ? -1.0f : 1.0f;
            for (int p = 0; p < manifold.getNumContacts(); ++p) {
                const btManifoldPoint& point = manifold.getContactPoint(p);
                touches = touches || point.getDistance() <= 0 || point.getAppliedImpulse() > 0;
                impulse += (point.m_normalWorldOnB * point.m_appliedImpulse +
                            point.m_lateralFrictionDir1 * point.m_appliedImpulseLateral1 +
                            point.m_lateralFrictionDir2 * point.m_appliedImpulseLateral2) *
                           side;
                _points.push_back({FromBullet(point.getPositionWorldOnB()), FromBullet(point.m_normalWorldOnB * side)});
                if (sample == nullptr || point.getDistance() < sample->getDistance()) {
                    sample = &point;
                    isSampleSwapped = isSwapped;
                }
            }
        }
        const bool isReported = (touches || wasTouching) && (a->isActive() || b->isActive());
        if (touches || wasTouching) _touchesNow.push_back({key, a, b});
        if (!isReported) {
            _points.resize(firstPoint);
            continue;
        }
        const auto colliderOf = [](const btCollisionObject& object, int child) -> Collider* {
            if (const ColliderPart* part = ColliderOf(object)) return part->Owner;
            const auto& solids = BodyOf(object)->Solids;
            return solids[child >= 0 && child < static_cast<int>(solids.size()) ? static_cast<std::size_t>(child) : 0]
                ->Owner;
        };
        const auto speedOf = [](const btCollisionObject& object) {
            const BodyPart* body = BodyOf(object);
            return body != nullptr ? FromBullet(body->VelocityBefore) : Vector3{0};
        };
        PhysicsEvent event;
        event.What = wasTouching ? PhysicsEvent::Kind::ContactStays : PhysicsEvent::Kind::ContactStarted;
        event.Own = colliderOf(*a, isSampleSwapped ? sample->m_index1 : sample->m_index0);
        event.Other = colliderOf(*b, isSampleSwapped ? sample->m_index0 : sample->m_index1);
        event.OwnBody = BodyOf(*a) != nullptr ? BodyOf(*a)->Owner : nullptr;
        event.OtherBody = BodyOf(*b) != nullptr ? BodyOf(*b)->Owner : nullptr;
        event.Impulse = FromBullet(impulse);
        event.RelativeVelocity = speedOf(*b) - speedOf(*a);
        event.FirstPoint = firstPoint;
        event.PointCount = static_cast<std::uint32_t>(_points.size()) - firstPoint;
        _events.push_back(event);
    }
    _touches.swap(_touchesNow);
}

void PhysicsWorld::FindTriggers() {
    _insideNow.clear();
    for (const auto& [a, b] : _triggerPairs) {
        ColliderPart *partA = ColliderOf(*a), *partB = ColliderOf(*b);
        if (partA == nullptr || (partB != nullptr && !partA->IsTrigger) ||
            (partB != nullptr && partB->IsTrigger && partB->Id < partA->Id)) {
            std::swap(partA, partB);
        }
        if (partB != nullptr) {
            TestTrigger(*partA, *partB);
        } else {
            const BodyPart* body = BodyOf(ColliderOf(*a) == partA ? *b : *a);
            for (ColliderPart* solid : body->Solids) TestTrigger(*partA, *solid);
        }
    }
    std::sort(_insideNow.begin(), _insideNow.end(), [](const Inside& a, const Inside& b) { return a.Key < b.Key; });
    auto before = _inside.begin();
    auto now = _insideNow.begin();
    while (before != _inside.end() || now != _insideNow.end()) {
        if (now == _insideNow.end() || (before != _inside.end() && before->Key < now->Key)) {
            Queue(PhysicsEvent::Kind::TriggerLeft, *before->Trigger, *before->Other);
            ++before;
        } else if (before == _inside.end() || now->Key < before->Key) {
            Queue(PhysicsEvent::Kind::TriggerEntered, *now->Trigger, *now->Other);
            ++now;
        } else {
            ++before, ++now;
        }
    }
    _inside.swap(_insideNow);
}

void PhysicsWorld::TestTrigger(ColliderPart& trigger, ColliderPart& other) {
    if (trigger.Body != nullptr && trigger.Body == other.Body) return;
    const std::uint32_t felt = LayerMasks[trigger.Layer] & trigger.Owner->FeltLayers();
    if ((felt >> other.Layer & 1) == 0) return;
    const std::uint64_t key = PairKey(trigger.Id, other.Id);
    const auto hasMoved = [this](const ColliderPart& part) {
        return part.MovedIn == _step || (part.Body != nullptr && part.Body->MovedIn == _step);
    };
    bool isInside;
    if (hasMoved(trigger) || hasMoved(other)) {
        isInside = trigger.Shape->isConvex() && Overlaps(static_cast<const btConvexShape&>(*trigger.Shape),
                                                         trigger.Pose(), *other.Shape, other.Pose());
    } else {
        const auto known = std::lower_bound(_inside.begin(), _inside.end(), key,
                                            [](const Inside& i, std::uint64_t k) { return i.Key < k; });
        isInside = known != _inside.end() && known->Key == key;
    }
    if (isInside) _insideNow.push_back({key, &trigger, &other});
}

void PhysicsWorld::Queue(PhysicsEvent::Kind kind, ColliderPart& trigger, ColliderPart& other) {
    PhysicsEvent event;
    event.What = kind;
    event.Own = trigger.Owner;
    event.Other = other.Owner;
    event.OwnBody = trigger.Body != nullptr ? trigger.Body->Owner : nullptr;
    event.OtherBody = other.Body != nullptr ? other.Body->Owner : nullptr;
    _events.push_back(event);
}

// ---- telling the components
// ----------------------------------------------------------------------------------------------------

void PhysicsWorld::DeliverEvents() {
    if (!_delivered.empty()) return;  // from inside a handler: the run that called it goes on with what is new
    for (int round = 0; round < 8 && !_events.empty(); ++round) {
        _delivered.swap(_events);
        _deliveredPoints.swap(_points);
        for (std::size_t i = 0; i < _delivered.size(); ++i) {
            const PhysicsEvent event = _delivered[i];
            Deliver(event);
        }
        _delivered.clear();
        _deliveredPoints.clear();
    }
}

template <class Call>
void PhysicsWorld::Tell(const Component* touched, const RigidBody* body, bool evenDisabled, Call call) {
    if (touched == nullptr || touched->IsEnded()) return;
    SceneObject* objects[] = {&touched->Object(), body != nullptr && !body->IsEnded() ? &body->Object() : nullptr};
    if (objects[1] == objects[0]) objects[1] = nullptr;
    for (SceneObject* object : objects) {
        if (object == nullptr || object->IsEnded()) continue;
        if (!evenDisabled && !object->IsActiveInHierarchy()) continue;
        for (std::size_t i = 0; i < object->Components().size(); ++i) {  // a handler may add one
            Component* component = object->Components()[i];
            if (component->IsEnded() || (!evenDisabled && !component->IsEnabled())) continue;
            try {
                call(*component);
            } catch (...) {
                Log::Exception(std::current_exception(), "physics event");
            }
            if (object->IsEnded()) break;
        }
    }
}

void PhysicsWorld::Deliver(const PhysicsEvent& event) {
    using Kind = PhysicsEvent::Kind;
    if (event.What == Kind::JointBroken) {
        if (event.Broken == nullptr || event.Broken->IsEnded() || !event.Broken->IsEnabled()) return;
        event.Broken->SetEnabled(false);
        Tell(event.Broken, nullptr, false, [&](Component& c) { c.OnJointBroken(*event.Broken); });
        return;
    }
    if (event.Own == nullptr || event.Other == nullptr) return;
    if (event.What == Kind::TriggerEntered || event.What == Kind::TriggerLeft) {
        const bool enters = event.What == Kind::TriggerEntered;
        // One that was switched off on the way in never entered; what is gone still leaves.
        if (enters && (event.Own->IsEnded() || event.Other->IsEnded())) return;
        const auto tell = [&](Collider* own, RigidBody* body, Collider* other) {
            Tell(own, body, !enters, [&](Component& c) {
                if (enters)
                    c.OnTriggerEntered(*own, *other);
                else
                    c.OnTriggerLeft(*own, *other);
            });
        };
        tell(event.Own, event.OwnBody, event.Other);
        tell(event.Other, event.OtherBody, event.Own);
        return;
    }
    if (event.Own->IsEnded() || event.Other->IsEnded()) return;
    const auto tell = [&](const Contact& contact, RigidBody* body) {
        Tell(contact.Own, body, false, [&](Component& c) {
            if (event.What == Kind::ContactStarted)
                c.OnContactStarted(contact);
            else
                c.OnContactStays(contact);
        });
    };
    const std::span<ContactPoint> points(_deliveredPoints.data() + event.FirstPoint, event.PointCount);
    tell({event.Own, event.Other, event.OtherBody, event.Impulse, event.RelativeVelocity, points}, event.OwnBody);
    if (event.Own->IsEnded() || event.Other->IsEnded()) return;
    for (ContactPoint& point : points) point.Normal = -point.Normal;
    tell({event.Other, event.Own, event.OwnBody, -event.Impulse, -event.RelativeVelocity, points}, event.OtherBody);
}

void PhysicsWorld::TellHit(Collider& touched, CharacterController& by) {
    Tell(&touched, touched.Body(), false, [&](Component& c) { c.OnControllerHit(by); });
}

void PhysicsWorld::Forget(const Component& component) {
    if (world == nullptr) return;
    for (auto* events : {&world->_events, &world->_delivered})
        for (PhysicsEvent& event : *events) {
            if (event.Own == &component || event.Other == &component) event.Own = event.Other = nullptr;
            if (event.OwnBody == &component) event.OwnBody = nullptr;
            if (event.OtherBody == &component) event.OtherBody = nullptr;
            if (event.Broken == &component) event.Broken = nullptr;
        }
}

}  // namespace engine
