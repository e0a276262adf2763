#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "game/units/shelters/AbstractShelterAreaActivator.h"

namespace game {

class CarVehicleController;
class DestroyableProps;
class IShelterProvider;
class ShelterSetBoxArea;
class VehicleDestroyableObject;

class AlwaysActiveShelterActivator : public AbstractShelterAreaActivator {
public:
    bool IsActive() const override { return true; }

    DESCRIBED(AlwaysActiveShelterActivator)
};

/// Makes a prop cover until it is destroyed.
class DestroyablePropsShelterActivator : public AbstractShelterAreaActivator {
public:
    bool IsActive() const override;

protected:
    void OnCreated() override;

private:
    void OnChangeDestroyedState(bool isDestroyed) { OnSetActiveState()(!isDestroyed); }

    Ref<game::DestroyableProps> DestroyableProps;  // left out: the one beside it
    Subscription _changes;

    DESCRIBED(DestroyablePropsShelterActivator)
};

/// A car that stands is cover, also in the zones that were switched on round it.
class CarShelterActivator : public AbstractShelterAreaActivator {
public:
    static constexpr float CheckSpeedDelay = 0.15f;  // s

    void Construct(IShelterProvider* shelterProvider) { _shelterProvider = shelterProvider; }
    bool IsActive() const override { return _isActive; }

protected:
    void OnEnabled() override { StartRoutine(CheckCar()); }
    void OnDisabled() override { SetIsActive(false); }

private:
    Routine CheckCar();
    bool CanActivateShelter() const;
    void SetIsActive(bool isActive);

    float minimalHealthToActivate = 0.1f;  // 0 to 1
    ShelterSetBoxArea* ShelterArea = nullptr;
    CarVehicleController* CarVehicle = nullptr;
    game::VehicleDestroyableObject* VehicleDestroyableObject = nullptr;
    IShelterProvider* _shelterProvider = nullptr;
    bool _isActive = false;

    DESCRIBED(CarShelterActivator)
};

}  // namespace game
