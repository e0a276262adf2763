#include "game/activities/range/ShootingRangeBarrelSpawner.h"

#include "engine/base/Random.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/activities/range/ShootingRangeCopies.h"

namespace game {

DESCRIBE(ShootingRangeBarrelSpawner, spawnDelay, boxPrototype, boxSpawnChange, barrelPrototype, barrelSpawnChange, left,
         right)

void ShootingRangeBarrelSpawner::StartSpawn() {
    _spawnRoutine.Stop();
    _spawnRoutine = Spawn();
    _spawnRoutine.Start(*this);
}

Routine ShootingRangeBarrelSpawner::Spawn() {
    while (true) {
        co_await Seconds{spawnDelay};
        const float draw = Random::Value();
        if (draw < boxSpawnChange) {
            Drop(*boxPrototype);
        } else if (draw < boxSpawnChange + barrelSpawnChange) {
            Drop(*barrelPrototype);
        }
    }
}

void ShootingRangeBarrelSpawner::Drop(const SceneObject& prototype) {
    const Vector3 range = right->Position() - left->Position();
    SceneObject* object = ShootingRangeCopies::Make(*_objectResolver, prototype, &GetTransform());
    object->GetTransform().SetPosition(left->Position() +
                                       Vector3{Random::Value() * range.x, 0, Random::Value() * range.z});
}

}  // namespace game
