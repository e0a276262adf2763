/*
 * Small helpers that place, find, turn and detach transforms; they keep no state.
 */
#include "game/common/TransformUtility.h"

#include "engine/base/Quaternion.h"
#include "engine/scene/SceneObject.h"

namespace game {

void TransformUtility::SetPositionAndRotation(Transform& transform, const Transform& targetTransform) {
    // Copies the pose once; the transform doesn't follow the target afterwards.
    transform.SetPose(targetTransform.Position(), targetTransform.Rotation());
}

Transform& TransformUtility::GetChild(Transform& parent, const std::string& containerName) {
    Transform* child = parent.Find(containerName);
    return child != nullptr ? *child : SceneObject::Create(containerName, &parent)->GetTransform();
}

void TransformUtility::TurnBy(Transform& transform, Vector3 degrees) {
    // Multiplying on the right applies the turn in the object's own frame: after a 90 degree yaw,
    // a pitch is about the already yawed X axis.
    transform.SetLocalRotation(transform.LocalRotation() * FromEuler(degrees));
}

void TransformUtility::Unparent(Transform& transform) {
    transform.SetParent(nullptr);
    transform.Object().KeepAcrossScenes();
}

}  // namespace game
