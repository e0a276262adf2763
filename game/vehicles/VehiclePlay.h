#pragma once

namespace game {

class CarVehicleController;

/// For play scripts; nullptr: the hero is on foot.
CarVehicleController* HerosCar();

}  // namespace game
