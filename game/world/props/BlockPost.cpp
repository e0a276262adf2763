#include "game/world/props/BlockPost.h"

#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(BlockPost, carPoints, unitPoints)

void BlockPost::Activate() { Object().SetActive(true); }
void BlockPost::Deactivate() {
    _onDeactivate(this);
    Object().SetActive(false);
}

}  // namespace game
