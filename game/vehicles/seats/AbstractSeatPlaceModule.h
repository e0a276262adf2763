#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class IUnit;
class IVehicleSeatPlace;
class VehicleSeatPlace;

/// Something that works for whoever sits in a seat: a gun, a turret. It is on while somebody does who may use it.
class AbstractSeatPlaceModule : public Component {
public:
    virtual IUnit* Owner() const { return _owner.Get(); }  // who sits there; nullptr: nobody
    virtual bool Active() const { return IsEnabled(); }

protected:
    void OnCreated() override;
    virtual void OnOccupied(bool isOccupied);

private:
    void OnOwnerDead() { SetEnabled(false); }

    Ref<VehicleSeatPlace> _seatPlace;
    bool _onlyPlayerCanUse = true;
    Ref<IUnit> _owner;
    Subscription _seatChanges, _ownerDeath;

    DESCRIBED(AbstractSeatPlaceModule)
};

/// Keeps the camera out of a car while somebody drives it.
class CameraObstacleController : public Component {
protected:
    void OnCreated() override;
    void OnDisabled() override { SetObstacle(false); }

private:
    void SetObstacle(bool isOccupied);

    Ref<Collider> _collider;  // else its object's own
    Ref<VehicleSeatPlace> _driverSeatPlace;
    Subscription _seatChanges;

    DESCRIBED(CameraObstacleController)
};

/// The player's door is heard when he gets in and out; of all the others there is no end in a street.
class CarDoorSounds : public Component {
protected:
    void OnStart() override;

private:
    void OnDriverSeat(bool isOccupied);

    IVehicleSeatPlace* _seatPlace = nullptr;
    bool _isPlayerInside = false;
    Subscription _seatChanges;

    DESCRIBED(CarDoorSounds)
};

/// For trying things out: the key R puts the car back on its wheels, where the camera looks.
class ResetVehicleSystem : public Component {
protected:
    void OnUpdate() override;

private:
    DESCRIBED(ResetVehicleSystem)
};

}  // namespace game
