#include "engine/physics/SphereCollider.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/Bullet.h"

namespace engine {

DESCRIBE_DERIVED(SphereCollider, Collider, _centre, _radius)

void SphereCollider::SetCentre(Vector3 centre) {
    _centre = centre;
    Reshape();
}
void SphereCollider::SetRadius(float radius) {
    if (_radius == radius) return;
    _radius = radius;
    Reshape();
}

btCollisionShape* SphereCollider::MakeShape(Vector3 scale, bool /*moves*/, Place& place) const {
    place.Centre = _centre;
    const float largest = std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
    return new btSphereShape(std::max(_radius * largest, 0.001f));
}

}  // namespace engine
