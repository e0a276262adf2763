/*
 * Lets the stored position lag behind the transform by up to a metre, which spares small moves a
 * cell search.
 */
#include "game/world/detail/MovingCustomLodObserver.h"

#include "engine/base/Geometry.h"
#include "engine/scene/Transform.h"

namespace game {

DESCRIBE_DERIVED(MovingCustomLodObserver, AbstractCustomLodObserver)

void MovingCustomLodObserver::OnEnabled() {
    // Must precede registration, since the grid picks the cell from Position().
    _position = GetTransform().Position();
    TryRegisterToGrid();
}
void MovingCustomLodObserver::FollowPosition() {
    constexpr float Step = 1;  // m
    const Vector3 position = GetTransform().Position();
    if (SquaredLength(position - _position) <= Step * Step) return;
    _position = position;
    UpdateCell();
}

}  // namespace game
