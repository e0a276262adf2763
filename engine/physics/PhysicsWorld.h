#pragma once
// For the sources of this folder alone.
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

enum : int { KindCollider = 1, KindBody = 2 };  // what a collision object's user pointer leads to

class CharacterController;
class SceneObject;
class Transform;
class WheelCollider;

/// What stands for an enabled collider. A solid one below a RigidBody is a part of that body's shape; static ones,
/// triggers and characters are objects of their own.
struct ColliderPart final : PlacementWatcher {
    explicit ColliderPart(Collider& owner);
    ~ColliderPart() override;
    void OnMoved() override;
    void OnChanged() override;
    btTransform Pose() const;  // of the shape in the world

    Collider* Owner;
    std::uint32_t Id;  // pairs are walked by it, so that two runs are equal
    int Layer = 0;
    bool IsTrigger = false, IsCharacter = false, IsFound = true;
    bool IsPending = false, IsWaiting = false;  // to be built; to be placed
    bool HasMoved = false;                      // static things don't trigger each other
    bool IsSearching = false;                   // stands in the world's list of those that look for limbs
    std::uint32_t MovedIn = 0;                  // step
    btVector3 Scale{1, 1, 1};
    std::unique_ptr<btCollisionShape> Shape;
    btTransform Local = btTransform::getIdentity();   // the shape in the object's axes, metres
    btTransform InBody = btTransform::getIdentity();  // the shape in those of the body's object
    BodyPart* Body = nullptr;
    std::unique_ptr<btCollisionObject> Object;
};

/// The limbs of one person while they follow the pose. Crowds have thousands of them, and nearly always nobody asks
/// where they are: they are placed when a cast comes near, or when something that may touch them is there.
struct LimbGroup {
    explicit LimbGroup(const Transform& middle) : Middle(&middle) {}
    ~LimbGroup();
    static constexpr float Reach = 1.5f;  // m from the middle that a limb gets at most

    const Transform* Middle;              // the hips
    std::vector<BodyPart*> Waiting;       // to be placed
    std::vector<JointPart*> Joints;       // that hold nothing while all limbs follow
    btVector3 Placed{0, 0, 0};            // where the middle was when they last were
    btVector3 At{0, 0, 0}, Way{0, 0, 0};  // the middle in the last step, and how far it came then
    bool MayMeet = true;                  // something that is there
    std::uint32_t AsksAgainIn = 0;        // the step in which that is looked up again
};

/// What stands for an enabled RigidBody. The simulation's body has its origin in the centre of mass; everything outside
/// speaks of the object's pose.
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
    LimbGroup* Limbs = nullptr;  // that it belongs to
    std::uint32_t Id;
    bool IsPending = false, IsWaiting = false;
    bool IsKinematic = false;     // as it is in the simulation
    bool IsShownBetween = false;  // the transform shows less than the full way
    bool WasMovedTo = false;
    bool MovesTo = false, RotatesTo = false;
    std::uint32_t MovedIn = 0;
    std::vector<ColliderPart*> Solids, Triggers;  // solids in the order of the compound's children
    std::unique_ptr<btCompoundShape> Compound;    // unless one shape in the centre of mass is all
    std::unique_ptr<btRigidBody> Body;
    btVector3 Centre{0, 0, 0};  // of mass, in the object's axes, metres
    btVector3 Inertia{1, 1, 1};
    btVector3 VelocityBefore{0, 0, 0};                  // the last step
    btTransform Previous = btTransform::getIdentity();  // pose before the last step
    btTransform Shown = btTransform::getIdentity();     // what the transform was last known to say
    btVector3 TargetPosition{0, 0, 0};
    btQuaternion TargetRotation = btQuaternion::getIdentity();
};

btTransform PoseOf(const Transform& transform);
/// The collider or the body that the simulation's object stands for; nullptr when it is the other.
inline ColliderPart* ColliderOf(const btCollisionObject& object) {
    return object.getUserIndex() == KindCollider ? static_cast<ColliderPart*>(object.getUserPointer()) : nullptr;
}
inline BodyPart* BodyOf(const btCollisionObject& object) {
    return object.getUserIndex() == KindBody ? static_cast<BodyPart*>(object.getUserPointer()) : nullptr;
}

/// What all kinds of joints come down to: how the own body may move about the joint's three axes, seen from the other
/// one.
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
    Ref<RigidBody> Body;                        // of its object, once it was found
    std::shared_ptr<LimbGroup> Limbs;           // that have kept it
    BodyPart *Own = nullptr, *Other = nullptr;  // of the constraint
    // How the two stood when the joint began: the middle of its limits.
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

    /// Everything that was added, changed or moved since, into the simulation, but for the limbs that follow a pose:
    /// those move with every frame of everybody's animation, and wait until something may touch them.
    void Sync() {
        if (!_pending.empty() || !_pendingBodies.empty()) Build();
        if (SyncsByItself && (!_placed.empty() || !_placedBodies.empty())) Follow();
    }
    /// Also the limbs that a cast from here to there may meet.
    void Sync(std::uint32_t mask, const btVector3& from, const btVector3& to, float radius) {
        Sync();
        const bool meetsLimbs = (mask & MaskOf(Layer::Ragdoll, Layer::SkillUsing)) != 0;
        if (SyncsByItself && meetsLimbs && !_limbs.empty()) PlaceLimbs(mask, from, to, radius);
    }
    void PlaceLimb(BodyPart& part);  // if it waits for it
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
    static void Forget(const Component& component);  // it is freed: no event speaks of it any more

    /// After mass, kinematic, gravity, layers and the like: pairs are found anew.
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
    struct Inside {  // a trigger and what is in it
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
    void PrepareBodies(float seconds);
    /// Nobody has touched it for two steps: it stands still in the simulation, too. Most limbs do.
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
    std::vector<BodyPart*> _smooth, _shownBetween;  // what moved in the last step and is shown on its way; what is now
    std::vector<ColliderPart*> _searching;          // triggers that moved and look for limbs
    std::vector<LimbGroup*> _limbs;                 // that moved
    std::vector<JointPart*> _joints;                // but for those that their limbs keep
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
