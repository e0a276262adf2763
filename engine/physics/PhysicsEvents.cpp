// Contacts and triggers after a step, and how components are notified.
#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Recycled.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Overlap.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

std::uint32_t IdOf(const btCollisionObject& object) {
    const ColliderPart* part = ColliderOf(object);
    return part != nullptr ? part->Id : BodyOf(object)->Id;
}
std::uint64_t PairKey(std::uint32_t a, std::uint32_t b) { return (std::uint64_t{a} << 32) | b; }

RigidBody* OwnerOf(const btCollisionObject& object) {
    const BodyPart* body = BodyOf(object);
    return body == nullptr ? nullptr : body->Owner;
}
Vector3 VelocityBefore(const btCollisionObject& object) {
    const BodyPart* body = BodyOf(object);
    return body == nullptr ? Vector3{0} : FromBullet(body->VelocityBefore);
}
/// The collider of a body that is this child of its compound shape.
Collider* ColliderAt(const btCollisionObject& object, int child) {
    if (const ColliderPart* part = ColliderOf(object)) return part->Owner;
    const std::vector<ColliderPart*>& solids = BodyOf(object)->Solids;
    const bool isThere = child >= 0 && child < static_cast<int>(solids.size());
    return solids[isThere ? static_cast<std::size_t>(child) : 0]->Owner;
}

/// The points of one or more manifolds between two solids, from the first one's point of view.
struct Meeting {
    const btCollisionObject *First, *Second;
    bool Touches = false;  // they aren't merely near each other
    btVector3 Impulse{0, 0, 0};
    Collider *FirstCollider = nullptr, *SecondCollider = nullptr;  // where they overlap most
    float Gap = 0;                                                 // m, there

    void Add(const btPersistentManifold& manifold, std::vector<ContactPoint>& points) {
        const bool isSwapped = manifold.getBody0() != First;
        const float side = isSwapped ? -1.0f : 1.0f;
        for (int i = 0; i < manifold.getNumContacts(); ++i) {
            const btManifoldPoint& point = manifold.getContactPoint(i);
            Touches = Touches || point.getDistance() <= 0 || point.getAppliedImpulse() > 0;
            Impulse += (point.m_normalWorldOnB * point.m_appliedImpulse +
                        point.m_lateralFrictionDir1 * point.m_appliedImpulseLateral1 +
                        point.m_lateralFrictionDir2 * point.m_appliedImpulseLateral2) *
                       side;
            points.push_back({FromBullet(point.getPositionWorldOnB()), FromBullet(point.m_normalWorldOnB * side)});
            if (FirstCollider != nullptr && point.getDistance() >= Gap) continue;
            Gap = point.getDistance();
            FirstCollider = ColliderAt(*First, isSwapped ? point.m_index1 : point.m_index0);
            SecondCollider = ColliderAt(*Second, isSwapped ? point.m_index0 : point.m_index1);
        }
    }
};

}  // namespace

// ---- contacts and triggers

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
    for (std::size_t i = 0; i < entries.size();) {
        const std::uint64_t key = entries[i].Key;
        while (before != _touches.end() && before->Key < key) ++before;
        const bool wasTouching = before != _touches.end() && before->Key == key;

        Meeting meeting{entries[i].Manifold->getBody0(), entries[i].Manifold->getBody1()};
        if (IdOf(*meeting.First) > IdOf(*meeting.Second)) std::swap(meeting.First, meeting.Second);
        const std::size_t firstPoint = _points.size();
        for (; i < entries.size() && entries[i].Key == key; ++i) meeting.Add(*entries[i].Manifold, _points);

        const btCollisionObject &first = *meeting.First, &second = *meeting.Second;
        const bool isTold = meeting.Touches || wasTouching;
        if (isTold) _touchesNow.push_back({key, &first, &second});
        if (!isTold || (!first.isActive() && !second.isActive())) {
            _points.resize(firstPoint);
            continue;
        }
        PhysicsEvent event;
        event.What = wasTouching ? PhysicsEvent::Kind::ContactStays : PhysicsEvent::Kind::ContactStarted;
        event.Own = meeting.FirstCollider;
        event.Other = meeting.SecondCollider;
        event.OwnBody = OwnerOf(first);
        event.OtherBody = OwnerOf(second);
        event.Impulse = FromBullet(meeting.Impulse);
        event.RelativeVelocity = VelocityBefore(second) - VelocityBefore(first);
        event.FirstPoint = static_cast<std::uint32_t>(firstPoint);
        event.PointCount = static_cast<std::uint32_t>(_points.size() - firstPoint);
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

// ---- notifying the components

void PhysicsWorld::DeliverEvents() {
    if (!_delivered.empty()) return;  // called from a handler: the outer call will deliver the new events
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
        // A collider switched off as it entered never counts as entered; one that is gone still leaves.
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
    if (s_current == nullptr) return;
    for (auto* events : {&s_current->_events, &s_current->_delivered})
        for (PhysicsEvent& event : *events) {
            if (event.Own == &component || event.Other == &component) event.Own = event.Other = nullptr;
            if (event.OwnBody == &component) event.OwnBody = nullptr;
            if (event.OtherBody == &component) event.OtherBody = nullptr;
            if (event.Broken == &component) event.Broken = nullptr;
        }
}

}  // namespace engine
