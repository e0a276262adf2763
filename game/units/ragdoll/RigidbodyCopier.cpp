/*
 * Walks two transform trees in step and copies tags, layers, hitboxes, body flags, colliders and
 * joint settings from the tree under _coppierRoot onto the one under _currentRoot. Both roots must
 * be set before Copy(), which otherwise does nothing. When the trees are done, the bodies found
 * under the current root go to the Ragdoll on the copier's own object, if it has one.
 */
#include "game/units/ragdoll/RigidbodyCopier.h"

#include <algorithm>

#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CharacterJoint.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/units/animator/hitboxes/UnitHitbox.h"
#include "game/units/ragdoll/Ragdoll.h"

namespace game {

DESCRIBE(RigidbodyCopier, _currentRoot, _coppierRoot)

namespace {

/// Calls copy(from, to) if the first object has such a component, which is added to the second one if missing.
template <class T, class Copy> void CopyPart(const SceneObject& from, SceneObject& to, Copy copy) {
    // A part that only the second object has is neither changed nor removed.
    if (const T* part = from.Get<T>()) copy(*part, *to.GetOrAdd<T>());
}

void CopyNode(const SceneObject& from, SceneObject& to) {
    to.SetTag(from.Tag());
    to.SetLayer(from.Layer());
    CopyPart<UnitHitbox>(from, to, [](const UnitHitbox& a, UnitHitbox& b) { b.SetUp(a.Type(), a.Configs()); });
    // Unlike the parts above and below, a missing body isn't added here: the two flags are copied
    // only if both objects have one.
    if (RigidBody* body = to.Get<RigidBody>()) {
        if (const RigidBody* model = from.Get<RigidBody>()) {
            body->SetUsesGravity(model->UsesGravity());
            body->SetKinematic(model->IsKinematic());
        }
    }
    CopyPart<BoxCollider>(from, to, [](const BoxCollider& a, BoxCollider& b) {
        b.SetCentre(a.Centre());
        b.SetSize(a.Size());
    });
    CopyPart<SphereCollider>(from, to, [](const SphereCollider& a, SphereCollider& b) {
        b.SetCentre(a.Centre());
        b.SetRadius(a.Radius());
    });
    CopyPart<CapsuleCollider>(from, to, [](const CapsuleCollider& a, CapsuleCollider& b) {
        b.SetCentre(a.Centre());
        b.SetRadius(a.Radius());
        b.SetHeight(a.Height());
        b.SetDirection(a.Direction());
    });
    CopyPart<CharacterJoint>(from, to, [](const CharacterJoint& a, CharacterJoint& b) {
        b.Anchor = a.Anchor;
        b.Axis = a.Axis;
        b.AutoConfigureConnectedAnchor = a.AutoConfigureConnectedAnchor;
        b.ConnectedAnchor = a.ConnectedAnchor;
        b.SwingAxis = a.SwingAxis;
        b.TwistLimitSpring = a.TwistLimitSpring;
        b.LowTwistLimit = a.LowTwistLimit;
        b.HighTwistLimit = a.HighTwistLimit;
        b.SwingLimitSpring = a.SwingLimitSpring;
        b.Swing1Limit = a.Swing1Limit;
        b.Swing2Limit = a.Swing2Limit;
        b.BreakForce = a.BreakForce;
        b.BreakTorque = a.BreakTorque;
        b.EnableCollision = a.EnableCollision;
    });
}

void CopyTree(const Transform& from, Transform& to) {
    // Children are paired by index, not by name, so their order must match. With 5 and 3 children,
    // the first 3 pairs are copied and the other two are skipped.
    const int count = std::min(from.ChildCount(), to.ChildCount());
    for (int i = 0; i < count; ++i) CopyTree(*from.Child(i), *to.Child(i));
    CopyNode(from.Object(), to.Object());
}

}  // namespace

void RigidbodyCopier::Copy() {
    if (!_currentRoot || !_coppierRoot) return;
    CopyTree(*_coppierRoot, *_currentRoot);
    auto* ragdoll = Object().Get<Ragdoll>();
    if (ragdoll == nullptr) return;
    std::vector<RigidBody*> bodies = _currentRoot->Object().GetAllInChildren<RigidBody>(true);
    // The search is case-sensitive and takes the first match. Without one, the ragdoll's parent
    // body isn't set here.
    const auto root = std::ranges::find_if(
        bodies, [](const RigidBody* body) { return body->Object().Name().find("root") != std::string::npos; });
    if (root != bodies.end()) ragdoll->SetParentRigb(*root);
    // This must come last, because root points into the vector that is moved away here.
    ragdoll->SetBodyParts(std::move(bodies));
}

}  // namespace game
