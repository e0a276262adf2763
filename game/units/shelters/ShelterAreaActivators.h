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

/// Lets a prop serve as cover until it is destroyed or pushed away.
class DestroyablePropsShelterActivator : public AbstractShelterAreaActivator {
public:
    /// The city's props come and go with the world's chunks. This must be called whenever one is placed, so that the
    /// cover there can follow it.
    static void OnPlaced(game::DestroyableProps* props);
    bool IsActive() const override;

protected:
    void OnCreated() override;
    void OnDestroyed() override;
    void OnEnabled() override { StartRoutine(CheckPlace()); }

private:
    void Follow(game::DestroyableProps* props);
    void OnChangeDestroyedState(bool) { Tell(); }
    Routine CheckPlace();
    void Tell();

    Ref<game::DestroyableProps> DestroyableProps;  // none: the one on this object
    Subscription _changes;
    bool _wasActive = true;

    DESCRIBED(DestroyablePropsShelterActivator)
};

/// A stationary car serves as cover, even in zones that are already switched on.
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
