#include "engine/physics/Physics.h"

#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/physics/Casts.h"
#include "engine/physics/Overlap.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {
namespace {

int Overlap(const btConvexShape& shape, const btTransform& pose, std::uint32_t mask, std::span<Collider*> hits,
            Triggers triggers) {
    struct Touched final : btBroadphaseAabbCallback {
        Touched(const btConvexShape& shape, const btTransform& pose, std::uint32_t mask, std::span<Collider*> hits,
                Triggers triggers)
            : _shape(shape), _pose(pose), _mask(mask), _hits(hits), _triggers(triggers) {}
        bool process(const btBroadphaseProxy* proxy) override {
            const auto& object = *static_cast<const btCollisionObject*>(proxy->m_clientObject);
            if (object.getUserIndex() == KindCollider) {
                Test(*static_cast<const ColliderPart*>(object.getUserPointer()));
            } else {
                const auto& body = *static_cast<const BodyPart*>(object.getUserPointer());
                if (body.IsWaiting) return true;  // a limb that has moved elsewhere
                for (const ColliderPart* solid : body.Solids) Test(*solid);
            }
            return true;
        }
        void Test(const ColliderPart& part) {
            if (Count == _hits.size() || (1u << part.Layer & _mask) == 0) return;
            if (part.IsTrigger && _triggers == Triggers::Ignore) return;
            if (Overlaps(_shape, _pose, *part.Shape, part.Pose())) _hits[Count++] = part.Owner;
        }
        std::size_t Count = 0;

    private:
        const btConvexShape& _shape;
        const btTransform& _pose;
        std::uint32_t _mask;
        std::span<Collider*> _hits;
        Triggers _triggers;
    } touched(shape, pose, mask, hits, triggers);
    PhysicsWorld& world = PhysicsWorld::Get();
    btVector3 low, high;
    shape.getAabb(pose, low, high);
    world.Sync(mask, pose.getOrigin(), pose.getOrigin(), (high - low).length() / 2);
    world.Boxes().Around(mask, low, high, touched);
    return static_cast<int>(touched.Count);
}

}  // namespace

int Physics::Raycast(Vector3 origin, Vector3 direction, float length, std::uint32_t mask, std::span<RayHit> hits,
                     Triggers triggers) {
    return CastRay(ToBullet(origin), ToBullet(direction), length, {mask, triggers, nullptr}, hits);
}
int Physics::SphereCast(Vector3 origin, float radius, Vector3 direction, float length, std::uint32_t mask,
                        std::span<RayHit> hits, Triggers triggers) {
    return CastSphere(ToBullet(origin), radius, ToBullet(direction), length, {mask, triggers, nullptr}, hits);
}
int Physics::OverlapSphere(Vector3 centre, float radius, std::uint32_t mask, std::span<Collider*> hits,
                           Triggers triggers) {
    return Overlap(btSphereShape(radius), PoseOf(centre, {1, 0, 0, 0}), mask, hits, triggers);
}
int Physics::OverlapBox(Vector3 centre, Vector3 halfSize, Quaternion rotation, std::uint32_t mask,
                        std::span<Collider*> hits, Triggers triggers) {
    return Overlap(btBoxShape(ToBullet(halfSize)), PoseOf(centre, rotation), mask, hits, triggers);
}
void Physics::SyncTransforms() { PhysicsWorld::Get().SyncAll(); }

Vector3 Physics::Gravity() { return FromBullet(PhysicsWorld::Get().Gravity); }
void Physics::SetGravity(Vector3 gravity) { PhysicsWorld::Get().SetGravity(ToBullet(gravity)); }
void Physics::SetLayersCollide(int a, int b, bool collide) { PhysicsWorld::Get().SetLayersCollide(a, b, collide); }

void Physics::BeginSteps() { PhysicsWorld::Get().ShowTrueWay(); }
void Physics::Step(float seconds) {
    PhysicsWorld& world = PhysicsWorld::Get();
    world.Prepare(seconds);
    world.UpdateWheels(seconds);
    world.Simulate(seconds);
    world.DeliverEvents();
}
void Physics::ShowBetweenSteps(float share) { PhysicsWorld::Get().ShowBetweenSteps(share); }
void Physics::DeliverEvents() { PhysicsWorld::Get().DeliverEvents(); }

namespace {

bool runsByItself = true;

const FrameHook begin{FramePhase::Input, [] { Physics::BeginSteps(); }};
const FrameHook prepare{FramePhase::TransformsToBodies, [] {
                            if (runsByItself) PhysicsWorld::Get().Prepare(Clock::Delta());
                        }};
const FrameHook wheels{FramePhase::Wheels, [] {
                           if (runsByItself) PhysicsWorld::Get().UpdateWheels(Clock::Delta());
                       }};
const FrameHook simulate{FramePhase::Simulation, [] {
                             if (runsByItself) PhysicsWorld::Get().Simulate(Clock::Delta());
                         }};
const FrameHook tell{FramePhase::ContactEvents, [] { Physics::DeliverEvents(); }};
const FrameHook show{FramePhase::Start, [] { Physics::ShowBetweenSteps(Clock::StepRemainder()); }};
const ResetHook reset{[] {
    runsByItself = true;
    PhysicsWorld::Reset();
}};

}  // namespace

bool Physics::RunsByItself() { return runsByItself; }
void Physics::SetRunsByItself(bool on) {
    // Forces add up while nothing moves: applied all at once, they would throw cars into the air.
    if (on && !runsByItself) PhysicsWorld::Get().Simulation().clearForces();
    runsByItself = on;
}
bool Physics::SyncsByItself() { return PhysicsWorld::Get().SyncsByItself; }
void Physics::SetSyncsByItself(bool on) { PhysicsWorld::Get().SyncsByItself = on; }

}  // namespace engine
