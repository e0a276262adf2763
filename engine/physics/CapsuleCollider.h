/*
 * Describes a capsule by measures taken before the scale, which MakeShape applies when it builds
 * the shape.
 */
#pragma once
#include <cstdint>

#include "engine/physics/Collider.h"

namespace engine {

// MakeShape uses the value as an index into the scale, so X, Y and Z must stay 0, 1 and 2.
enum class Axis : std::uint8_t { X, Y, Z };
DESCRIBE_ENUM(Axis, X, Y, Z)

class CapsuleCollider : public Collider {
public:
    Vector3 Centre() const { return _centre; }
    void SetCentre(Vector3 centre);
    float Radius() const { return _radius; }
    void SetRadius(float radius);
    float Height() const { return _height; }  // including both caps
    void SetHeight(float height);
    Axis Direction() const { return _direction; }
    void SetDirection(Axis direction);

protected:
    btCollisionShape* MakeShape(Vector3 scale, bool moves, Place& place) const override;

private:
    Vector3 _centre{0};
    float _radius = 0.5f;
    float _height = 2;
    Axis _direction = Axis::Y;

    DESCRIBED(CapsuleCollider)
};

}  // namespace engine
