#pragma once
#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"

namespace engine {
class IObjectResolver;
class SceneObject;
}  // namespace engine

namespace game {
using namespace engine;

/// Drops boxes and barrels at random places.
class ShootingRangeBarrelSpawner : public Component {
public:
    void Construct(IObjectResolver* objectResolver) { _objectResolver = objectResolver; }
    void StartSpawn();
    void StopSpawn() { _spawnRoutine.Stop(); }

private:
    Routine Spawn();
    void Drop(const SceneObject& prototype);

    float spawnDelay = 5;  // s
    const SceneObject* boxPrototype = nullptr;
    float boxSpawnChange = 0.6f;  // 0 to 1; otherwise maybe a barrel, or nothing
    const SceneObject* barrelPrototype = nullptr;
    float barrelSpawnChange = 0.2f;  // 0 to 1
    Transform* left = nullptr;       // corners of the area, at the height they fall from
    Transform* right = nullptr;
    IObjectResolver* _objectResolver = nullptr;
    Routine _spawnRoutine;

    DESCRIBED(ShootingRangeBarrelSpawner)
};

}  // namespace game
