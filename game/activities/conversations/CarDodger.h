#pragma once
#include <optional>

#include "engine/base/Vector.h"

namespace engine {
class Animator;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

/// Keeps somebody who belongs to one place out of the way of cars: he runs aside, and walks back when it is safe.
class CarDodger {
public:
    /// On every tick. Moves the whole person, but turns only the body.
    void Update(Transform& person, Animator& body);
    bool IsMoving() const { return _pace > 0; }

private:
    struct Home {
        Vector3 Position{0}, Forward{0};
    };
    void Look(Vector3 position);
    void WalkHome(Vector3 position);

    std::optional<Home> _home;
    Vector3 _target{0};
    float _pace = 0;       // m/s; 0: stands
    float _nextLook = 0;   // game time
    float _calmFrom = -1;  // game time
};

}  // namespace game
