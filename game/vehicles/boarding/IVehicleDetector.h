#pragma once
#include "engine/base/Event.h"

namespace game {
using namespace engine;

class IHeroRules;
class IInputService;
class IInteractableOfferStorage;
class IVehicle;
class IVehicleAvailableService;
class SignalBus;

/// Finds vehicles that a unit can get into.
class IVehicleDetector {
public:
    virtual ~IVehicleDetector() = default;
    virtual Event<>& OnRequestToSit() = 0;
    virtual IVehicle* ClosestVehicle() const = 0;      // nullptr: none
    virtual IVehicle* LastClosestVehicle() const = 0;  // remembered even when none is near any more
    virtual void Construct(SignalBus* signalBus, IInputService* inputService,
                           IVehicleAvailableService* vehicleAvailableService,
                           IInteractableOfferStorage* interactableOfferStorage, IHeroRules* heroRules) = 0;
    virtual void RemoveAroundCars() = 0;
    virtual void SelectPaidVehicle() = 0;
};

}  // namespace game
