/*
 * Works out the bounds of an area once, when it is created, and keeps it in the shared list of
 * areas until it is destroyed.
 */
#include "game/world/areas/BoxWorldArea.h"

#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/world/areas/WorldAreaStorage.h"

namespace game {

DESCRIBE(BoxWorldArea, _id, _volumeCollider)

void BoxWorldArea::OnCreated() {
    if (!_volumeCollider) _volumeCollider = Object().Get<BoxCollider>();
    const Vector3 centre = _volumeCollider->GetTransform().ToWorld(_volumeCollider->Centre());
    // A size of 10 with a scale of 2 gives 10 to each side of the centre. Rotation does not enter
    // into it.
    const Vector3 half = _volumeCollider->Size() * _volumeCollider->GetTransform().WorldScale() * 0.5f;
    _bounds = {centre - half, centre + half};
    WorldAreaStorage::Add(this);
}
void BoxWorldArea::OnDestroyed() { WorldAreaStorage::Remove(this); }

}  // namespace game
