#include "game/city/traffic/driving/CarState.h"

#include "engine/loop/Clock.h"
#include "engine/scene/Transform.h"
#include "game/city/traffic/roads/Intersection.h"
#include "game/units/IUnit.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {

Vector3 CarState::Position() const { return CurrentCar->Position(); }
float CarState::Velocity() const { return CurrentCar ? CurrentCar->Speed() : 0; }
bool CarState::IsFleeing() const { return Clock::Time() < FleesUntil; }
float CarState::StandsFor() const { return Clock::Time() - StandsSince; }

bool CarState::IsStolen() const {
    const IVehicleSeatSystem* seats = CurrentCar ? CurrentCar->VehicleSeatSystem() : nullptr;
    const IUnit* driver = seats ? seats->Driver() : nullptr;
    return driver && driver->IsPlayer();
}

void CarState::Reset() {
    Steer = 0;
    AggressivenessPursuit = 0;
    FleesUntil = 0;
    Detour = {};
    StandsSince = Clock::Time();
    _isCrashed = ReachOutputRoadPoint = ForceTurn = ChangeLaneRequested = Parking = HasTargetPoint = false;
    if (CurrentCar) {
        CurrentCar->Restore();
    }
}

}  // namespace game
