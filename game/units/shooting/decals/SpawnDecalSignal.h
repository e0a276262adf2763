/*
 * Carries a hit's target, point and surface normal to whoever places decals.
 */
#pragma once
#include "engine/base/Vector.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

struct SpawnDecalSignal {
    SceneObject* Target = nullptr;
    Vector3 Position{0};
    Vector3 Normal{0, 1, 0};
};

}  // namespace game
