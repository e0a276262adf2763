#pragma once
#include <span>
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class IUnit;

class IVehicleWeapon {
public:
    virtual ~IVehicleWeapon() = default;
    virtual const std::string& Name() const = 0;
    virtual bool Active() const = 0;
    virtual IUnit* Owner() const = 0;        // the unit using it; nullptr: nobody
    virtual Vector3 AimedPlace() const = 0;  // where a shot would hit now
    virtual Event<>& OnShoot() = 0;
    virtual Event<float>& OnStartReload() = 0;  // with its duration in seconds
};
class IVehicleWeaponSystem {
public:
    virtual ~IVehicleWeaponSystem() = default;
    virtual std::span<IVehicleWeapon* const> VehicleWeapons() const = 0;
    virtual IVehicleWeapon* GetVehicleWeapon(IUnit* owner) const = 0;  // nullptr: none
};

}  // namespace game
