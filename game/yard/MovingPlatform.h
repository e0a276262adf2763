#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// Moves back and forth between its stops and carries whatever is on it.
class MovingPlatform : public Component {
public:
    std::vector<Vector3> Stops;  // m, from its initial place
    float Speed = 1;             // m/s
    float Rest = 1;              // s, at each stop

protected:
    void OnStart() override;
    void OnFixedUpdate() override;

private:
    RigidBody* _body = nullptr;
    Vector3 _home{0};
    std::size_t _next = 0;
    float _waits = 0;  // s

    DESCRIBED(MovingPlatform)
};

}  // namespace game
