/*
 * Clones prefabs in a fixed order: copy, place if a pose is given, inject if asked, and only then
 * activate. Components that start working on activation can thus rely on their dependencies and
 * position.
 */
#include "game/common/assets/GameObjectFactory.h"

#include "engine/scene/SceneObject.h"
#include "game/common/Binding.h"

namespace game {

BINDING(GameObjectFactory) { builder.Bind<IGameObjectFactory, GameObjectFactory>(); }

// Injects dependencies before anything in the copy wakes up.
SceneObject* GameObjectFactory::Instantiate(const SceneObject& prefab, Transform* parent, bool injectDependencies) {
    SceneObject* copy = SceneObject::Clone(prefab, parent, false);
    if (injectDependencies) _objectResolver->Inject(*copy);
    // Takes over the prefab's own setting, so a copy of an inactive prefab stays inactive.
    copy->SetActive(prefab.IsActive());
    return copy;
}

SceneObject* GameObjectFactory::Instantiate(const SceneObject& prefab, Vector3 position, Quaternion rotation,
                                            Transform* parent, bool injectDependencies) {
    SceneObject* copy = SceneObject::Clone(prefab, parent, false);
    // The pose is set before activation, so nothing in the copy wakes up at the prefab's position.
    copy->GetTransform().SetPose(position, rotation);
    if (injectDependencies) _objectResolver->Inject(*copy);
    copy->SetActive(prefab.IsActive());
    return copy;
}

void GameObjectFactory::Destroy(SceneObject* gameObject, float delay) {
    // Null is accepted, so callers may pass an object they never created.
    if (gameObject != nullptr) gameObject->Destroy(delay);
}

}  // namespace game
