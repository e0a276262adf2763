/*
 * Reorders objects among their siblings, destroys children and switches groups of objects on or
 * off.
 */
#include "game/common/GameObjectsUtility.h"

#include <algorithm>

namespace game {

void GameObjectsUtility::UpOnHierarchy(Transform& transform) {
    // A transform without a parent keeps its place, since there is no child count to go by.
    const Transform* parent = transform.Parent();
    if (parent != nullptr) transform.SetSiblingIndex(parent->ChildCount());
}

void GameObjectsUtility::UnderTargetOnHierarchy(Transform& obj, const Transform& target) {
    // For a target at index 0 this would be -1, so it is held at 0.
    obj.SetSiblingIndex(std::max(0, target.SiblingIndex() - 1));
}

Transform& GameObjectsUtility::Clear(Transform& transform) {
    for (int i = 0; i < transform.ChildCount(); ++i) transform.Child(i)->Object().Destroy();
    return transform;
}

void GameObjectsUtility::SetActiveAll(std::span<const Ref<SceneObject>> objects, bool state) {
    for (const Ref<SceneObject>& object : objects) {
        if (object) object->SetActive(state);
    }
}

}  // namespace game
