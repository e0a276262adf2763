#include "game/units/body/TransformMover.h"

#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/scene/Transform.h"
#include "game/units/body/IUnitBody.h"

namespace game {

void TransformMover::Move(Transform& transform, Vector3 offset, bool isOnGround) {
    constexpr float Down = -0.3f, Up = 1;  // m/s
    const Vector3 position = transform.Position();
    const float climb = isOnGround ? Clamp(_body->DetectedGroundPosition().y - position.y, Down, Up) : Up;
    transform.SetPosition(position + Vector3{offset.x, climb * Clock::Delta(), offset.z});
    _isGrounded = isOnGround;
}

}  // namespace game
