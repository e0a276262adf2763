#include "engine/physics/BoxCollider.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/Bullet.h"

namespace engine {

DESCRIBE_DERIVED(BoxCollider, Collider, _centre, _size)

void BoxCollider::SetCentre(Vector3 centre) {
    _centre = centre;
    Reshape();
}
void BoxCollider::SetSize(Vector3 size) {
    _size = size;
    Reshape();
}

btCollisionShape* BoxCollider::MakeShape(Vector3 scale, bool /*moves*/, Place& place) const {
    place.Centre = _centre;
    const Vector3 half = _size * scale * 0.5f;
    const btVector3 size(std::max(std::abs(half.x), 0.001f), std::max(std::abs(half.y), 0.001f),
                         std::max(std::abs(half.z), 0.001f));
    auto* shape = new btBoxShape(size);
    // For some pairs the margin rounds the corners, so thin boxes need a thin one.
    shape->setMargin(std::min(0.02f, size[size.minAxis()] * 0.2f));
    return shape;
}

}  // namespace engine
