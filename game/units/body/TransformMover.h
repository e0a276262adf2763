#pragma once
#include "engine/base/Vector.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class IUnitBody;

/// Moves a distant body without collisions, along the ground detected below it.
class TransformMover {
public:
    explicit TransformMover(IUnitBody* body) : _body(body) {}
    bool IsGrounded() const { return _isGrounded; }
    void Move(Transform& transform, Vector3 offset, bool isOnGround);

private:
    Vector3 StepOutOfOthers(const Transform& transform);

    IUnitBody* _body;
    bool _isGrounded = false;
    float _nextLook = 0;  // game time
};

}  // namespace game
