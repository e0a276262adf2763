#include "game/units/body/TransformMover.h"

#include <algorithm>

#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/scene/Transform.h"
#include "game/units/body/IUnitBody.h"

namespace game {

void TransformMover::Move(Transform& transform, Vector3 offset, bool isOnGround) {
    constexpr float Down = -0.3f, Up = 1;  // m/s
    const Vector3 position = transform.Position();
    const float toGround = _body->DetectedGroundPosition().y - position.y;
    float climb = Clamp(isOnGround ? toGround : Up, Down, Up) * Clock::Delta();
    if (!isOnGround && toGround < 0) climb = std::max(offset.y, toGround);  // it falls, but never through the ground
    transform.SetPosition(position + Vector3{offset.x, climb, offset.z});
    _isGrounded = isOnGround;
}

}  // namespace game
