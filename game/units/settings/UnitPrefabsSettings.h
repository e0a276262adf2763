/*
 * Holds two borrowed pointers to scene objects, null until they are set; it doesn't delete them.
 */
#pragma once
#include "engine/base/Type.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

struct UnitPrefabsSettings {
    const SceneObject* enemyPrefab = nullptr;  // templates for units
    const SceneObject* playerPrefab = nullptr;

    DESCRIBED(UnitPrefabsSettings)
};

}  // namespace game
