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

/// Something used from a seat, such as a gun or a turret. Only switched on while its user is allowed to use it.
class AbstractSeatPlaceModule : public Component {
public:
    virtual IUnit* Owner() const { return _owner.Get(); }  // the unit in the seat; nullptr: nobody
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

/// Keeps the camera outside a car while it is being driven.
class CameraObstacleController : public Component {
protected:
    void OnCreated() override;
    void OnDisabled() override { SetObstacle(false); }

private:
    void SetObstacle(bool isOccupied);

    Ref<Collider> _collider;  // if missing, its object's own
    Ref<VehicleSeatPlace> _driverSeatPlace;
    Subscription _seatChanges;

    DESCRIBED(CameraObstacleController)
};

/// For testing: the R key puts the car back on its wheels, where the camera is looking.
class ResetVehicleSystem : public Component {
protected:
    void OnUpdate() override;

private:
    DESCRIBED(ResetVehicleSystem)
};

}  // namespace game
