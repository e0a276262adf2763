/*
 * Keeps Bullet constraints in step with joint components. Enabling a joint creates its part if
 * there is none, records the joint's frame in both bodies through Begin and registers the part
 * with the world. UpdateJoints then compares each registered part with the joint's fields and
 * creates, adjusts or releases its constraint. Joints between limbs that merely follow an
 * animation leave the list and wait with those limbs. BreakJoints measures the solver's feedback
 * against the joint's limits and queues an event for each one exceeded.
 */
#include "engine/physics/Joint.h"

#include <algorithm>

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {
namespace {

/// The first three are movements along the axes, the others turns about them.
void Limit(btGeneric6DofSpring2Constraint& constraint, int index, JointSettings::Way way) {
    // Negating a range exchanges its ends: -20 to 70 becomes -70 to 20. A free way, 1 to -1, comes
    // out as 1 to -1 again and stays free.
    if (index >= 3) {  // the solver's angles have the opposite sign
        std::swap(way.Low, way.High);
        way.Low = -way.Low;
        way.High = -way.High;
        way.Target = -way.Target;
    }
    constraint.setLimit(index, way.Low, way.High);
    constraint.setBounce(index, way.Bounciness);
    if (way.LimitSpring > 0) {
        const float step = 0.02f;  // s; the solver's step that spring and damper are meant for
        // Spring and damper become the softness of the stop: a spring of 100 and a damper of 2
        // give a force of 4, a CFM of 12.5 and an ERP of 0.5.
        const float force = step * way.LimitSpring + way.LimitDamper;
        constraint.setParam(BT_CONSTRAINT_STOP_CFM, 1 / (force * step), index);
        constraint.setParam(BT_CONSTRAINT_STOP_ERP, step * way.LimitSpring / force, index);
    }
    constraint.enableSpring(index, way.Spring > 0 || way.Damper > 0);
    constraint.setStiffness(index, way.Spring);
    constraint.setDamping(index, way.Damper);
    constraint.setEquilibriumPoint(index, way.Target);
}

}  // namespace

DESCRIBE(Joint, ConnectedBody, Anchor, AutoConfigureConnectedAnchor, ConnectedAnchor, Axis, EnableCollision, BreakForce,
         BreakTorque)

Joint::Joint() = default;
// The world's list holds bare pointers to parts, so the part has to leave it before it is
// destroyed with the joint.
Joint::~Joint() {
    OnDisabled();
    PhysicsWorld::Forget(*this);
}

RigidBody* Joint::Body() const { return Object().Get<RigidBody>(); }

void Joint::OnEnabled() {
    // The part survives disabling, so enabling again keeps the recorded frames instead of making
    // the present pose the new middle.
    if (_part == nullptr) {
        _part = std::make_unique<JointPart>(*this);
        Begin();
    }
    PhysicsWorld::Get().Add(*_part);
}
void Joint::OnDisabled() {
    if (_part != nullptr) PhysicsWorld::Get().Remove(*_part);
}

void Joint::Begin() {
    if (_part == nullptr) return;
    JointPart& part = *_part;
    // These copies are what BeganAs compares with the joint's fields to notice a change.
    part.Connected = ConnectedBody;
    part.Anchor = Anchor;
    part.ConnectedAnchor = ConnectedAnchor;
    part.Axis = Axis;
    part.IsAutomatic = AutoConfigureConnectedAnchor;
    part.Settings = {};
    Fill(part.Settings);
    part.Constraint.reset();

    btVector3 x = ToBullet(Axis);
    if (x.length2() < 1e-8f) x.setValue(1, 0, 0);
    x.normalize();
    btVector3 z = x.cross(ToBullet(part.Settings.Second));
    // A second axis parallel to the first gives no cross product, and then any perpendicular will
    // do. The origin only takes up the spare vector here; it is set properly below.
    if (z.length2() < 1e-6f) btPlaneSpace1(x, part.InOwn.getOrigin(), z);
    z.normalize();
    // Derived from z and x, so it is perpendicular to both even if the second axis was not
    // perpendicular to the first.
    const btVector3 y = z.cross(x);
    // The constructor takes rows, so the three axes become columns and the basis leads from the
    // joint's space to the body's.
    part.InOwn.setBasis(btMatrix3x3(x.x(), y.x(), z.x(), x.y(), y.y(), z.y(), x.z(), y.z(), z.z()));

    const Transform& own = GetTransform();
    const btTransform ownPose = PoseOf(own.Position(), own.Rotation());
    const btVector3 anchor = ToBullet(own.ToWorld(Anchor));
    part.InOwn.setOrigin(ownPose.inverse() * anchor);
    btTransform otherPose = btTransform::getIdentity();
    // Unless configured otherwise, both anchors are the same point of the world and the joint
    // starts without strain.
    btVector3 otherAnchor = anchor;
    if (ConnectedBody) {
        const Transform& other = ConnectedBody->GetTransform();
        otherPose = PoseOf(other.Position(), other.Rotation());
        if (!AutoConfigureConnectedAnchor) otherAnchor = ToBullet(other.ToWorld(ConnectedAnchor));
    } else if (!AutoConfigureConnectedAnchor) {
        otherAnchor = ToBullet(ConnectedAnchor);
    }
    // Carries the joint's frame over to the other body at their present relative pose, which makes
    // this pose the zero of the angles. Replacing just the origin afterwards lets a configured
    // anchor shift the movements but not the turns.
    part.InOther = otherPose.inverse() * ownPose * part.InOwn;
    part.InOther.setOrigin(otherPose.inverse() * otherAnchor);
}

bool JointPart::BeganAs(const Joint& joint, const JointSettings& settings) const {
    // Limits and springs are left out because they can change without a new starting pose.
    // ConnectedAnchor counts only if it is configured, since Begin ignores it otherwise.
    return Connected == joint.ConnectedBody && Anchor == joint.Anchor && Axis == joint.Axis &&
           IsAutomatic == joint.AutoConfigureConnectedAnchor && Settings.Second == settings.Second &&
           (IsAutomatic || ConnectedAnchor == joint.ConnectedAnchor);
}

void PhysicsWorld::Add(JointPart& part) { _joints.push_back(&part); }
void PhysicsWorld::LetGo(JointPart& part) {
    if (part.Constraint == nullptr) return;
    _world->removeConstraint(part.Constraint.get());
    part.Constraint.reset();
}
void PhysicsWorld::Remove(JointPart& part) {
    LetGo(part);
    std::erase(_joints, &part);
    if (part.Limbs != nullptr) std::erase(part.Limbs->Joints, &part);
}

/// Crowds have thousands of joints between limbs that only follow an animation: these wait with their limbs until one
/// of them falls.
void PhysicsWorld::KeepJointsWithLimbs() {
    // The predicate also does the moving: once it has handed a part to its limbs it returns true,
    // and the part is dropped from the world's list.
    std::erase_if(_joints, [](JointPart* part) {
        const auto follows = [](const RigidBody* body) {
            return body != nullptr && body->_limbs != nullptr && body->IsKinematic() && body->_part != nullptr;
        };
        const RigidBody *own = part->Body.Get(), *other = part->Owner->ConnectedBody.Get();
        // A part that still has a constraint stays in the list, because Update is what releases
        // it.
        if (part->Constraint != nullptr || !follows(own) || !follows(other) || own->_limbs != other->_limbs)
            return false;
        part->Own = part->Other = nullptr;
        part->Limbs = own->_limbs;
        part->Limbs->Joints.push_back(part);
        return true;
    });
}

void PhysicsWorld::UpdateJoints() {
    // Comes first because it releases constraints that no longer hold anything dynamic, so their
    // joints can be set aside in the same step.
    for (JointPart* part : _joints) Update(*part);
    KeepJointsWithLimbs();
}

/// Joins the bodies or releases them, according to the joint's current fields.
void PhysicsWorld::Update(JointPart& part) {
    Joint& joint = *part.Owner;
    if (part.Body == nullptr) part.Body = joint.Body();
    const RigidBody* ownBody = part.Body.Get();
    BodyPart* own = ownBody != nullptr ? ownBody->_part.get() : nullptr;
    BodyPart* other = joint.ConnectedBody ? joint.ConnectedBody->_part.get() : nullptr;
    // A connected body that is not simulated differs from having none: treated alike, the joint
    // would tie its own body to the world.
    const bool isLost = joint.ConnectedBody && (other == nullptr || other->Body == nullptr);
    const bool holds = own != nullptr && own->Body != nullptr && !isLost &&
                       (own->IsDynamic() || (other != nullptr && other->IsDynamic()));
    // Changes made while there is nothing to hold are noticed once the joint holds again; the pose
    // at that time becomes the middle.
    if (!holds && part.Constraint == nullptr) return;
    JointSettings settings;
    joint.Fill(settings);
    if (!part.BeganAs(joint, settings)) {
        LetGo(part);
        joint.Begin();
    }
    if (!holds) return LetGo(part);
    // The bodies and whether they collide are settled when a constraint is created and added, so a
    // change there needs a new one. Limits and springs are adjusted in place.
    const bool isKept =
        part.Constraint != nullptr && part.Own == own && part.Other == other && part.Collides == joint.EnableCollision;
    if (isKept && part.Settings == settings) return;
    part.Own = own;
    part.Other = other;
    part.Settings = settings;
    part.Collides = joint.EnableCollision;
    if (!isKept) {
        LetGo(part);
        // Bullet places a body by its centre of mass, the recorded frames by the object's origin.
        // With a centre of (0, 1, 0), an anchor at (0, 3, 0) becomes (0, 2, 0).
        const btTransform inOwn = btTransform(btQuaternion::getIdentity(), -own->Centre) * part.InOwn;
        const btTransform inOther =
            other != nullptr ? btTransform(btQuaternion::getIdentity(), -other->Centre) * part.InOther : part.InOther;
        btRigidBody& world = btTypedConstraint::getFixedBody();
        // The joint's own body is Bullet's body B, which is why BreakJoints reads the feedback of
        // B.
        part.Constraint = std::make_unique<btGeneric6DofSpring2Constraint>(other != nullptr ? *other->Body : world,
                                                                           *own->Body, inOther, inOwn, RO_XYZ);
        part.Constraint->setJointFeedback(&part.Feedback);
        _world->addConstraint(part.Constraint.get(), !joint.EnableCollision);
    }
    for (int i = 0; i < 6; ++i) Limit(*part.Constraint, i, settings.Ways[i]);
    // A sleeping body would not respond to the changed constraint.
    own->Body->activate(true);
    if (other != nullptr && other->IsDynamic()) other->Body->activate(true);
}

void PhysicsWorld::BreakJoints() {
    for (JointPart* part : _joints) {
        Joint& joint = *part->Owner;
        if (part->Constraint == nullptr) continue;
        const btJointFeedback& feedback = part->Feedback;
        if (feedback.m_appliedForceBodyB.length() <= joint.BreakForce &&
            feedback.m_appliedTorqueBodyB.length() <= joint.BreakTorque)
            continue;
        // The break is just queued: removing the joint here would change the list while the loop
        // walks it.
        PhysicsEvent event;
        event.What = PhysicsEvent::Kind::JointBroken;
        event.Broken = &joint;
        _events.push_back(event);
    }
}

}  // namespace engine
