/*
 * Makes a road block's barriers restorable: creation records each barrier's local position and
 * rotation, and activation uses them to set the barriers up again.
 */
#include "game/world/props/BlockPost.h"

#include "engine/scene/SceneObject.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/vehicles/ICarAI.h"

namespace game {

DESCRIBE(BlockPost, carPoints, unitPoints)

void BlockPost::OnCreated() {
    for (DestroyableProps* barrier : Object().GetAllInChildren<DestroyableProps>(true)) {
        const Transform& place = barrier->GetTransform();
        _barriers.push_back({barrier, place.LocalPosition(), place.LocalRotation()});
    }
}
/// Some may have been knocked over, or cleared away.
void BlockPost::Activate() {
    Object().SetActive(true);
    for (const Barrier& barrier : _barriers) {
        // The recorded pose is converted on each activation, because a pooled block may stand
        // somewhere else by then.
        barrier.Props->Initialize(GetTransform().ToWorld(barrier.Place), GetTransform().Rotation() * barrier.Rotation);
        barrier.Props->TryPutBack();
        barrier.Props->Activate();
    }
}
void BlockPost::Deactivate() {
    // Listeners are told first, while the block's object has not yet been switched off.
    _onDeactivate(this);
    Object().SetActive(false);
}

}  // namespace game
