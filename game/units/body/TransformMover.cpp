#include "game/units/body/TransformMover.h"

#include <algorithm>
#include <array>
#include <span>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/units/body/IUnitBody.h"

namespace game {

/// Two who stop at the same kerb would otherwise stand in each other.
Vector3 TransformMover::StepOutOfOthers(const Transform& transform) {
    constexpr float Interval = 0.5f, Pace = 0.5f;  // s, m/s
    if (Clock::Time() < _nextLook) return Vector3{0};
    const float room = 2 * _body->Radius();
    const Vector3 middle{0, _body->Height() / 2, 0};
    std::array<Collider*, 8> found;
    const int count = Physics::OverlapSphere(transform.Position() + middle, _body->Radius(), MaskOf(Layer::Unit), found,
                                             Triggers::Ignore);
    for (const Collider* other : std::span(found).first(static_cast<std::size_t>(count))) {
        const Transform& who = other->GetTransform();
        const Vector3 way = Flat(transform.Position() - who.Position());
        if (&who == &transform || Length(way) >= room) continue;
        // From the very same place, one goes right and the other left.
        const bool isFirst = transform.Object().InstanceId() < who.Object().InstanceId();
        const Vector3 side = isFirst ? Vector3{-1, 0, 0} : Vector3{1, 0, 0};
        return (Length(way) > 0.01f ? Normalized(way) : side) * (Pace * Clock::Delta());
    }
    _nextLook = Clock::Time() + Interval;
    return Vector3{0};
}

void TransformMover::Move(Transform& transform, Vector3 offset, bool isOnGround) {
    constexpr float Down = -0.3f, Up = 1, Strolling = 0.3f;  // m/s
    if (Length(Flat(offset)) < Strolling * Clock::Delta()) offset += StepOutOfOthers(transform);
    const Vector3 position = transform.Position();
    const float toGround = _body->DetectedGroundPosition().y - position.y;
    float climb = Clamp(isOnGround ? toGround : Up, Down, Up) * Clock::Delta();
    if (!isOnGround && toGround < 0) climb = std::max(offset.y, toGround);  // it falls, but never through the ground
    transform.SetPosition(position + Vector3{offset.x, climb, offset.z});
    _isGrounded = isOnGround;
}

}  // namespace game
