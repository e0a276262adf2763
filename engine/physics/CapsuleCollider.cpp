/*
 * Builds a Bullet capsule from the stored measures and the object's scale; the setters store a
 * value and call Reshape, so that the shape follows.
 */
#include "engine/physics/CapsuleCollider.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/Bullet.h"

namespace engine {

DESCRIBE_DERIVED(CapsuleCollider, Collider, _centre, _radius, _height, _direction)

void CapsuleCollider::SetCentre(Vector3 centre) {
    _centre = centre;
    Reshape();
}
void CapsuleCollider::SetRadius(float radius) {
    if (_radius == radius) return;
    _radius = radius;
    Reshape();
}
void CapsuleCollider::SetHeight(float height) {
    if (_height == height) return;
    _height = height;
    Reshape();
}
void CapsuleCollider::SetDirection(Axis direction) {
    _direction = direction;
    Reshape();
}

btCollisionShape* CapsuleCollider::MakeShape(Vector3 scale, bool /*moves*/, Place& place) const {
    place.Centre = _centre;
    const int along = static_cast<int>(_direction);
    // A capsule stays round, so the larger of the two scales across its axis widens it.
    const float across = std::max(std::abs(scale[(along + 1) % 3]), std::abs(scale[(along + 2) % 3]));
    const float radius = std::max(_radius * across, 0.001f);
    // Bullet wants the length between the caps' centres: height 2 and radius 0.5 at scale 1 give
    // 1. A height below two radii gives 0, a ball.
    const float middle = std::max(_height * std::abs(scale[along]) - 2 * radius, 0.0f);
    if (_direction == Axis::X) return new btCapsuleShapeX(radius, middle);
    if (_direction == Axis::Z) return new btCapsuleShapeZ(radius, middle);
    return new btCapsuleShape(radius, middle);
}

}  // namespace engine
