#include "game/activities/range/ShootingRangeCopies.h"

#include "engine/container/ObjectResolver.h"
#include "engine/scene/SceneObject.h"

namespace game {

SceneObject* ShootingRangeCopies::Make(IObjectResolver& resolver, const SceneObject& prefab, Transform* parent) {
    SceneObject* copy = SceneObject::Clone(prefab, parent, false);
    resolver.Inject(*copy);
    copy->SetActive(true);
    return copy;
}

}  // namespace game
