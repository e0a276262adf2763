#pragma once
#include <string>

#include "engine/scene/Transform.h"

namespace game {
using namespace engine;

struct TransformUtility {
    static void SetPositionAndRotation(Transform& transform, const Transform& targetTransform);
    /// By name or path; made at the parent's own place when there is none.
    static Transform& GetChild(Transform& parent, const std::string& containerName);
    static void TurnBy(Transform& transform, Vector3 degrees);  // about its own axes
    /// From here on it belongs to nobody, and survives scene loads.
    static void Unparent(Transform& transform);
};

}  // namespace game
