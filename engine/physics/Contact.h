#pragma once
#include <span>

#include "engine/base/Vector.h"

namespace engine {

class Collider;
class RigidBody;

struct ContactPoint {
    Vector3 Point{0}, Normal{0};  // the normal points from the other body to this one
};
struct Contact {
    Collider* Own = nullptr;
    Collider* Other = nullptr;
    RigidBody* OtherBody = nullptr;  // no body: static
    Vector3 Impulse{0};              // N s on this body, from the solver, summed over the pair
    Vector3 RelativeVelocity{0};     // other minus own, before the step
    std::span<const ContactPoint> Points;
};

}  // namespace engine
