/*
 * Turns a person's bones into a ragdoll of capsules, rigid bodies and joints, laid out by a fixed
 * table of limbs. Build walks the table once, puts a kinematic body on each listed bone it finds,
 * adds it to one shared limb group and ties it to the nearest existing limb above. The other
 * methods work on the resulting list of bodies: Simulate releases them to gravity and the joints,
 * FollowPose makes them kinematic again. Build can succeed only once per rig.
 */
#include "engine/physics/RagdollRig.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/HumanBone.h"
#include "engine/base/Errors.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/ConfigurableJoint.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {
namespace {

/// Angles are relative to the limb above in the pose in which the rig was built. Bending turns about the person's
/// right: an upright part falls forwards, a hanging one swings backwards.
struct Limb {
    HumanBone Bone, End;                   // reaches from this bone to that one; if equal, a ball above it
    int Above;                             // index in the list; -1: nothing
    float Share;                           // of the mass
    float Radius;                          // m
    float BendLow, BendHigh, Twist, Side;  // degrees
};
using enum HumanBone;
// A limb must come after the one it names in Above, because Build looks up bodies made earlier in
// the same pass. The shares add up to 1; the share of a missing bone is dropped, not spread over
// the others.
constexpr Limb Limbs[] = {
    {Hips, Spine, -1, 0.14f, 0.13f, 0, 0, 0, 0},
    {Spine, Neck, 0, 0.32f, 0.14f, -20, 45, 20, 20},
    {Head, Head, 1, 0.07f, 0.10f, -35, 40, 40, 25},
    {LeftUpperArm, LeftLowerArm, 1, 0.03f, 0.05f, -150, 50, 40, 80},
    {RightUpperArm, RightLowerArm, 1, 0.03f, 0.05f, -150, 50, 40, 80},
    {LeftLowerArm, LeftHand, 3, 0.025f, 0.045f, -140, 0, 20, 2},
    {RightLowerArm, RightHand, 4, 0.025f, 0.045f, -140, 0, 20, 2},
    {LeftUpperLeg, LeftLowerLeg, 0, 0.11f, 0.075f, -100, 30, 15, 35},
    {RightUpperLeg, RightLowerLeg, 0, 0.11f, 0.075f, -100, 30, 15, 35},
    {LeftLowerLeg, LeftFoot, 7, 0.07f, 0.055f, 0, 135, 5, 2},
    {RightLowerLeg, RightFoot, 8, 0.07f, 0.055f, 0, 135, 5, 2},
};

}  // namespace

DESCRIBE(RagdollRig)

void RagdollRig::Build(std::span<Transform* const> bones, float mass) {
    const auto boneOf = [bones](HumanBone bone) {
        const auto index = static_cast<std::size_t>(bone);
        return index < bones.size() ? bones[index] : nullptr;
    };
    Transform* hips = boneOf(Hips);
    if (hips == nullptr) throw ArgumentNullError("A ragdoll needs hips");
    if (!_bodies.empty()) throw InvalidOperationError("The ragdoll is built already");
    const Vector3 right = hips->Right(), up = hips->Up();

    const auto limbs = std::make_shared<LimbGroup>(*hips);
    RigidBody* made[std::size(Limbs)]{};
    for (std::size_t i = 0; i < std::size(Limbs); ++i) {
        const Limb& limb = Limbs[i];
        Transform* bone = boneOf(limb.Bone);
        if (bone == nullptr) continue;
        SceneObject& object = bone->Object();

        // The capsule follows the bone's own axis that is nearest to its direction.
        const Transform* end = boneOf(limb.End);
        // Without a separate end bone the limb reaches 0.16 up from its bone. For a head whose own
        // y points up that gives a height of 0.16 + 0.10 = 0.26, centred 0.08 above the bone.
        const Vector3 reach =
            end != nullptr && end != bone ? bone->ToLocal(end->Position()) : bone->DirectionToLocal(up) * 0.16f;
        int along = 0;
        for (int axis = 1; axis < 3; ++axis)
            if (std::abs(reach[axis]) > std::abs(reach[along])) along = axis;
        CapsuleCollider* capsule = object.Add<CapsuleCollider>();
        capsule->SetDirection(static_cast<Axis>(along));
        capsule->SetRadius(limb.Radius);
        capsule->SetHeight(std::abs(reach[along]) + limb.Radius);
        capsule->SetCentre(reach * 0.5f);

        RigidBody* body = object.Add<RigidBody>();
        body->SetMass(mass * limb.Share);
        body->SetDrag(0.05f);
        body->SetAngularDrag(0.2f);
        body->SetUsesGravity(false);
        body->SetKinematic(true);
        body->Join(limbs);
        made[i] = body;
        _bodies.push_back(body);

        // Skips limbs without a bone: if the upper arm is missing, the lower arm goes from 3 to 1
        // and hangs on the spine. Only the hips end at -1 and get no joint.
        int above = limb.Above;
        while (above >= 0 && made[above] == nullptr) above = Limbs[above].Above;
        if (above < 0) continue;
        ConfigurableJoint* joint = object.Add<ConfigurableJoint>();
        joint->ConnectedBody = made[above];
        // The person's right becomes the joint's x, so the angular x limits are the bending; twist
        // is about y and sideways movement about z.
        joint->Axis = bone->DirectionToLocal(right);
        joint->SecondaryAxis = bone->DirectionToLocal(up);
        joint->XMotion = joint->YMotion = joint->ZMotion = JointMotion::Locked;
        joint->AngularXMotion = joint->AngularYMotion = joint->AngularZMotion = JointMotion::Limited;
        joint->LowAngularXLimit.Limit = limb.BendLow;
        joint->HighAngularXLimit.Limit = limb.BendHigh;
        joint->AngularYLimit.Limit = limb.Twist;
        joint->AngularZLimit.Limit = limb.Side;
        joint->Begin();
    }
}

void RagdollRig::SetLayer(int layer) {
    for (RigidBody* body : _bodies) body->Object().SetLayer(layer);
}

// Kinematic goes off first, because SetUsesGravity doesn't pass gravity to a body that is still
// kinematic.
void RagdollRig::Simulate() {
    if (_isSimulated) return;
    _isSimulated = true;
    for (RigidBody* body : _bodies) {
        body->SetKinematic(false);
        body->SetUsesGravity(true);
    }
}

// Here gravity goes first, while the bodies may still be dynamic and accept the change. Repeated
// calls are harmless, since both setters return early when nothing changes.
void RagdollRig::FollowPose() {
    _isSimulated = false;
    for (RigidBody* body : _bodies) {
        body->SetUsesGravity(false);
        body->SetKinematic(true);
    }
}

}  // namespace engine
