#pragma once
#include <string>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class CarVehicleController;

/// All cars that touch this sphere.
std::vector<CarVehicleController*> CarsWithin(Vector3 centre, float radius);

/// Drives the hero's car there with the stick, holding these buttons. An error if it doesn't get there.
Task<> DriveThere(Vector2 place, float kmh, std::vector<std::string> actions = {});
/// The same, but passes cars that are in the way.
Task<> WeaveThere(Vector2 place, float kmh);

}  // namespace game
