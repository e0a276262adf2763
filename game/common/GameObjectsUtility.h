#pragma once
#include <span>

#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"

namespace game {
using namespace engine;

struct GameObjectsUtility {
    static void UpOnHierarchy(Transform& transform);  // moves it last, so that it is drawn over its siblings
    static void DownOnHierarchy(Transform& transform) { transform.SetSiblingIndex(0); }
    static void UnderTargetOnHierarchy(Transform& obj, const Transform& target);
    static Transform& Clear(Transform& transform);  // destroys all its children
    static void SetActiveAll(std::span<const Ref<SceneObject>> objects, bool state);
};

}  // namespace game
