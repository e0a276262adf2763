/*
 * Steps a kinematic body towards its current stop at constant speed, rests there, then takes the
 * next, going from the last to the first.
 */
#include "game/yard/MovingPlatform.h"

#include <glm/geometric.hpp>

#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(MovingPlatform, Stops, Speed, Rest)

void MovingPlatform::OnStart() {
    _body = Object().GetOrAdd<RigidBody>();
    _body->SetKinematic(true);
    _home = _body->Position();
}

void MovingPlatform::OnFixedUpdate() {
    if (_body == nullptr || Stops.empty()) return;
    if (_waits > 0) {
        _waits -= Clock::Delta();
        return;
    }
    const Vector3 way = _home + Stops[_next] - _body->Position();
    const float length = glm::length(way), step = Speed * Clock::Delta();
    // Beyond one step, length is above zero and divides safely; otherwise the platform lands
    // exactly on the stop without overshooting.
    if (length > step) {
        _body->MoveTo(_body->Position() + way * (step / length));
        return;
    }
    _body->MoveTo(_home + Stops[_next]);
    _next = (_next + 1) % Stops.size();
    _waits = Rest;
}

}  // namespace game
