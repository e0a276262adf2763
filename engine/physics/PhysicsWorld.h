#pragma once
// Only for the sources of this folder.
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/physics/BoxTrees.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Joint.h"
#include "engine/scene/Layers.h"
#include "engine/scene/PlacementWatcher.h"

namespace engine {

enum : int { KindCollider = 1, KindBody = 2 };  // what a collision object's user pointer points to

class CharacterController;
class SceneObject;
class Transform;
class WheelCollider;

/// The simulation's counterpart of an enabled collider. A solid one below a RigidBody is part of that body's shape;
/// static ones, triggers and characters are separate objects.
struct ColliderPart final : PlacementWatcher {
    explicit ColliderPart(Collider& owner);
    ~ColliderPart() override;
    void OnMoved() override;
    void OnChanged() override;
    btTransform Pose() const;  // of the shape in the world

    Collider* Owner;
    std::uint32_t Id;  // the order in which pairs are handled, so runs are repeatable
    int Layer = 0;
    bool IsTrigger = false, IsCharacter = false, IsFound = true;
    bool IsPending = false, IsWaiting = false;  // to be built; to be placed
    bool HasMoved = false;                      // static things don't trigger each other
    bool IsSearching = false;                   // is in the world's list of triggers looking for limbs
    bool IsWatching = false;                    // its transform; the body does that for parts on its own object
    std::uint32_t MovedIn = 0;                  // step
    btVector3 Scale{1, 1, 1};
    std::unique_ptr<btCollisionShape> Shape;
    btTransform Local = btTransform::getIdentity();   // the shape in the object's axes, metres
    btTransform InBody = btTransform::getIdentity();  // the shape in the axes of the body's object
    BodyPart* Body = nullptr;
    std::unique_ptr<btCollisionObject> Object;
};

/// The limbs of one person while they follow the pose. Crowds have thousands of them, and their places hardly ever
/// matter: they are updated when a cast comes near, or something that may touch them.
struct LimbGroup {
    explicit LimbGroup(const Transform& middle) : Middle(&middle) {}
    ~LimbGroup();
    static constexpr float Reach = 1.5f;  // m, a limb's greatest distance from the middle

    const Transform* Middle;                 // the hips
    std::vector<BodyPart*> Waiting;          // to be updated
    std::vector<JointPart*> Joints;          // inactive while all limbs follow the pose
    btVector3 Placed{0, 0, 0};               // the middle at the last update
    btVector3 At{0, 0, 0}, Way{0, 0, 0};     // the middle in the last step, and its movement in it
    bool MayMeet = true;                     // whether something nearby may touch them
    std::uint32_t AsksAgainIn = 0;           // the step in which that is checked again
    std::uint32_t Layers = 0, LayersIn = 0;  // of those waiting, and the step in which they were looked up
};

/// The simulation's counterpart of an enabled RigidBody. The simulation's body has its origin at the centre of mass;
/// everything outside refers to the object's pose.
struct BodyPart final : PlacementWatcher {
    explicit BodyPart(RigidBody& owner);
    ~BodyPart() override;
    void OnMoved() override;
    void OnChanged() override;
    btTransform Pose() const { return Body->getWorldTransform() * btTransform(btQuaternion::getIdentity(), -Centre); }
    btTransform ToSimulation(const btTransform& pose) const {
        return pose * btTransform(btQuaternion::getIdentity(), Centre);
    }
    bool IsDynamic() const;

    RigidBody* Owner;
    LimbGroup* Limbs = nullptr;  // the group it belongs to
    std::uint32_t Id;
    bool IsPending = false, IsWaiting = false;
    bool IsKinematic = false;     // its state in the simulation
    bool IsShownBetween = false;  // the transform shows an interpolated place
    bool WasMovedTo = false;
    bool MovesTo = false, RotatesTo = false;
    std::uint32_t MovedIn = 0;
    std::vector<ColliderPart*> Solids, Triggers;  // solids in the order of the compound's children
    std::unique_ptr<btCompoundShape> Compound;    // unless its only shape is centred on the centre of mass
    std::unique_ptr<btRigidBody> Body;
    btVector3 Centre{0, 0, 0};  // of mass, in the object's axes, metres
    btVector3 Inertia{1, 1, 1};
    btVector3 VelocityBefore{0, 0, 0};                  // the last step
    btTransform Previous = btTransform::getIdentity();  // pose before the last step
    btTransform Shown = btTransform::getIdentity();     // the last known value of the transform
    btVector3 TargetPosition{0, 0, 0};
    btQuaternion TargetRotation = btQuaternion::getIdentity();
};

btTransform PoseOf(const Transform& transform);
/// The collider or body behind a collision object; nullptr if it is the other kind.
inline ColliderPart* ColliderOf(const btCollisionObject& object) {
    return object.getUserIndex() == KindCollider ? static_cast<ColliderPart*>(object.getUserPointer()) : nullptr;
}
inline BodyPart* BodyOf(const btCollisionObject& object) {
    return object.getUserIndex() == KindBody ? static_cast<BodyPart*>(object.getUserPointer()) : nullptr;
}

/// What all kinds of joints are reduced to: how the own body may move along and about the joint's three axes, relative
/// to the other one.
struct JointSettings {
    struct Way {
        float Low = 0, High = 0;  // metres or radians; low above high: free
        float Bounciness = 0;
        float LimitSpring = 0, LimitDamper = 0;  // 0: the limit is hard
        float Spring = 0, Damper = 0, Target = 0;
        bool operator==(const Way&) const = default;
    };
    Vector3 Second{0, 1, 0};  // y of the joint; x is its axis
    Way Ways[6];              // along x y z, about x y z
    bool operator==(const JointSettings&) const = default;
};
struct JointPart {
    explicit JointPart(Joint& owner) : Owner(&owner) {}
    bool BeganAs(const Joint& joint, const JointSettings& settings) const;  // with the same bodies, anchors and axes

    Joint* Owner;
    Ref<RigidBody> Body;                        // of its object, once found
    std::shared_ptr<LimbGroup> Limbs;           // the group that keeps it while inactive
    BodyPart *Own = nullptr, *Other = nullptr;  // of the constraint
    // The state when the joint began: the middle of its limits.
    Ref<RigidBody> Connected;
    Vector3 Anchor{0}, ConnectedAnchor{0}, Axis{0};
    bool IsAutomatic = false, Collides = false;
    btTransform InOwn = btTransform::getIdentity(),
                InOther = btTransform::getIdentity();  // in the objects' axes, metres
    JointSettings Settings;
    std::unique_ptr<btGeneric6DofSpring2Constraint> Constraint;
    btJointFeedback Feedback;
};

struct PhysicsEvent {
    enum class Kind : std::uint8_t { ContactStarted, ContactStays, TriggerEntered, TriggerLeft, JointBroken };
    Kind What;
    Collider *Own = nullptr, *Other = nullptr;
    RigidBody *OwnBody = nullptr, *OtherBody = nullptr;
    Joint* Broken = nullptr;
    Vector3 Impulse{0}, RelativeVelocity{0};
    std::uint32_t FirstPoint = 0, PointCount = 0;
};

class PhysicsWorld {
public:
    static PhysicsWorld& Get() {
        if (s_current == nullptr) new PhysicsWorld;
        return *s_current;
    }
    static void Reset();
    static BodyPart* PartOf(const RigidBody& body);
    static ColliderPart* PartOf(const Collider& collider);
    static void TellHit(Collider& touched, CharacterController& by);
    PhysicsWorld();
    ~PhysicsWorld();

    void Build(ColliderPart& part);  // before the next step or query
    void Build(BodyPart& part);
    void Remove(ColliderPart& part);
    void Remove(BodyPart& part);
    void Add(JointPart& part);
    void Remove(JointPart& part);
    void Add(WheelCollider& wheel);
    void Remove(WheelCollider& wheel);

    /// Brings everything added, changed or moved since into the simulation, except limbs that follow a pose: these move
    /// in every frame of every animation, and wait until something may touch them.
    void Sync() {
        if (!_pending.empty() || !_pendingBodies.empty()) Build();
        if (SyncsByItself && (!_placed.empty() || !_placedBodies.empty())) Follow();
    }
    /// Also updates the limbs that a cast between these places may hit.
    void Sync(std::uint32_t mask, const btVector3& from, const btVector3& to, float radius) {
        Sync();
        const bool meetsLimbs = (mask & MaskOf(Layer::Ragdoll, Layer::SkillUsing)) != 0;
        if (SyncsByItself && meetsLimbs && !_limbs.empty()) PlaceLimbs(mask, from, to, radius);
    }
    void PlaceLimb(BodyPart& part);  // if it is waiting for that
    void SyncAll() {
        Build();
        Follow();
        if (!SyncsByItself) PlaceAllLimbs();
    }
    // One step, in this order:
    void Prepare(float seconds);
    void UpdateWheels(float seconds);
    void Simulate(float seconds);
    void ShowTrueWay();
    void ShowTrueWay(BodyPart& part);
    void ShowBetweenSteps(float share);
    void DeliverEvents();
    static void Forget(const Component& component);  // call before freeing it: drops all its events

    /// After changes of mass, kinematic, gravity, layers and the like: finds its pairs again.
    void Refresh(BodyPart& part);
    void Place(BodyPart& part, const btTransform& pose, bool sweeps);
    void PlaceWithTransform(BodyPart& part, const btTransform& pose);
    void WakeAround(const btCollisionObject& object);

    void SetGravity(const btVector3& gravity);
    void SetLayersCollide(int a, int b, bool collide);
    void ResetLayers();

    btVector3 Gravity{0, -9.81f, 0};
    bool SyncsByItself = true;
    std::uint32_t LayerMasks[32];
    btDiscreteDynamicsWorld& Simulation() { return *_world; }
    const BoxTrees& Boxes() const { return *_broadphase; }
    std::uint32_t NextId() { return ++_lastId; }

private:
    friend struct ColliderPart;
    friend struct BodyPart;
    friend struct LimbGroup;
    struct Inside {  // a trigger and something inside it
        std::uint64_t Key;
        ColliderPart *Trigger, *Other;
    };
    struct Touch {  // two solids in contact
        std::uint64_t Key;
        const btCollisionObject *A, *B;
    };
    struct World;

    void Build();
    void Follow();
    void PlaceLimbs(std::uint32_t mask, const btVector3& from, const btVector3& to, float radius,
                    bool alsoLeftBehind = false);
    void PlaceLimbs(LimbGroup& limbs);
    void PlaceAllLimbs();
    void PlaceLimbsThatMeet();
    void PlaceLimbsAhead(float seconds);
    bool AreOn(std::uint32_t mask, LimbGroup& limbs) const;
    bool MayMeet(const LimbGroup& limbs) const;
    void Make(ColliderPart& part);
    void Make(BodyPart& part);
    void MakeMass(BodyPart& part);
    void Detach(ColliderPart& part);
    void AddToWorld(ColliderPart& part);
    void AddToWorld(BodyPart& part);
    void RemoveFromWorld(BodyPart& part);
    void Follow(ColliderPart& part);
    void Follow(BodyPart& part);
    void MoveTriggers(BodyPart& part);
    void Bound(btCollisionObject& object);
    void SearchLimbs(ColliderPart& trigger);
    static void Watch(ColliderPart& part, bool watches);
    void PrepareBodies(float seconds);
    /// It hasn't been moved for two steps, so it is also still in the simulation. Most limbs are.
    bool IsSettled(const BodyPart& part) const {
        return part.IsKinematic && part.MovedIn + 1 < _step && !part.MovesTo && !part.RotatesTo;
    }
    void UpdateJoints();
    void Update(JointPart& part);
    void LetGo(JointPart& part);
    void KeepJointsWithLimbs();
    void BreakJoints();
    void WriteTransforms();
    void WriteTransform(BodyPart& part, const btTransform& pose);
    void FindContacts();
    void FindTriggers();
    void TestTrigger(ColliderPart& trigger, ColliderPart& other);
    void Queue(PhysicsEvent::Kind kind, ColliderPart& trigger, ColliderPart& other);
    void Deliver(const PhysicsEvent& event);
    template <class Call>
    static void Tell(const Component* touched, const RigidBody* body, bool evenDisabled, Call call);

    inline static PhysicsWorld* s_current = nullptr;

    std::unique_ptr<btDefaultCollisionConfiguration> _configuration;
    std::unique_ptr<btCollisionDispatcher> _dispatcher;
    std::unique_ptr<BoxTrees> _broadphase;
    std::unique_ptr<btSequentialImpulseConstraintSolver> _solver;
    std::unique_ptr<btDiscreteDynamicsWorld> _world;

    std::vector<ColliderPart*> _pending, _placed;
    std::vector<BodyPart*> _pendingBodies, _placedBodies, _bodies;
    std::vector<BodyPart*> _smooth, _shownBetween;  // bodies that moved in the last step and are interpolated; those
                                                    // interpolated now
    std::vector<ColliderPart*> _searching;          // triggers that moved and are looking for limbs
    std::vector<LimbGroup*> _limbs;                 // groups that moved
    std::vector<JointPart*> _joints;                // except those kept by their limbs
    std::vector<WheelCollider*> _wheels;
    std::vector<std::pair<const btCollisionObject*, const btCollisionObject*>> _triggerPairs;
    std::vector<Inside> _inside, _insideNow;
    std::vector<Touch> _touches, _touchesNow;
    std::vector<PhysicsEvent> _events, _delivered;
    std::vector<ContactPoint> _points, _deliveredPoints;
    std::uint32_t _step = 1, _lastId = 0;
    const BodyPart* _writing = nullptr;
    bool _isSyncing = false;
};

}  // namespace engine
