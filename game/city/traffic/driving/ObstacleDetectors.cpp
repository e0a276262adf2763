#include "game/city/traffic/driving/ObstacleDetectors.h"

#include "engine/base/Geometry.h"

namespace game {

Vector3 ObstaclesDetectorState::GetDirection(Vector3 carForward) const {
    return Normalized(FromEuler({0, Angle, 0}) * carForward);
}

}  // namespace game
