#pragma once
#include <string>

#include "engine/scene/Transform.h"

namespace game {
using namespace engine;

struct TransformUtility {
    static void SetPositionAndRotation(Transform& transform, const Transform& targetTransform);
    /// Finds a child by name or path; if there is none, creates it at the parent's position.
    static Transform& GetChild(Transform& parent, const std::string& containerName);
    static void TurnBy(Transform& transform, Vector3 degrees);  // about its own axes
    /// Removes it from its parent; it then survives scene loads.
    static void Unparent(Transform& transform);
};

}  // namespace game
