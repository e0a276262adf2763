#include "game/activities/missions/environment/UnitDetection.h"

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/animator/hitboxes/UnitHitbox.h"

namespace game {

IUnit* UnitDetection::Find(const Collider& collider) {
    auto* unit = collider.Object().Get<IUnit>();
    return unit != nullptr ? unit : FindByLimb(collider);
}

IUnit* UnitDetection::FindByLimb(const Collider& collider) {
    auto* hitbox = collider.Object().Get<UnitHitbox>();
    return hitbox != nullptr ? hitbox->Unit() : nullptr;
}

IUnit* UnitDetection::FindPlayer(const Collider& collider) {
    auto* unit = collider.Object().Get<IUnit>();
    return unit != nullptr && unit->IsPlayer() ? unit : nullptr;
}

}  // namespace game
