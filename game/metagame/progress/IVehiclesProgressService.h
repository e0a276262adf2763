/*
 * Records which vehicles the player has obtained, and answers for one by its id.
 */
#pragma once

namespace game {

struct VehicleId;

class IVehiclesProgressService {
public:
    virtual ~IVehiclesProgressService() = default;
    virtual void ObtainCar(VehicleId vehicleId) = 0;
    virtual bool IsCarObtained(VehicleId vehicleId) = 0;
};

}  // namespace game
