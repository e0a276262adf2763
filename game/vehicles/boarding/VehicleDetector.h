#pragma once
#include <vector>

#include "engine/base/Subscription.h"
#include "engine/loop/Routine.h"
#include "game/common/input/ButtonState.h"
#include "game/common/input/InputActionId.h"
#include "game/units/UnitComponent.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/boarding/IVehicleDetector.h"

namespace engine {
class SphereCollider;
}

namespace game {

class IInteractableOffer;
struct CarExplosionSignal;
struct CarRemovedSignal;
struct CarReturnedToPoolSignal;

/// Tracks the vehicles within its trigger, and asks for a seat in the closest one when the player presses the button.
class VehicleDetector : public UnitComponent, public IVehicleDetector {
public:
    static constexpr bool Injected = false;  // the unit factory passes the services in
    static constexpr const char* VehicleTagName = "Vehicle";

    Event<>& OnRequestToSit() override { return _onRequestToSit; }
    IVehicle* ClosestVehicle() const override { return _closestVehicle.Get(); }
    IVehicle* LastClosestVehicle() const override { return _lastClosestVehicle.Get(); }
    void Construct(SignalBus* signalBus, IInputService* inputService, IVehicleAvailableService* vehicleAvailableService,
                   IInteractableOfferStorage* interactableOfferStorage, IHeroRules* heroRules) override;
    void RemoveAroundCars() override;
    void SelectPaidVehicle() override;

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroyed() override;
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;

private:
    bool IsFree(IVehicle* vehicle) const;
    bool IsAround(IVehicle* vehicle) const;
    bool HasVehicleToTake() const;
    void SetButtonState(ButtonState state);
    Routine AskOnceHeard();
    void SelectClosestFreeVehicle();
    void SetClosestVehicle(IVehicle* vehicle);
    void RemoveVehicle(IVehicle* vehicle);
    static IInteractableOffer* OfferOf(IVehicle* vehicle);  // nullptr: it is free
    void Tell(IVehicle* vehicle, bool isDetected, bool hasAnyVehicleAround);
    void OnExplosion(const CarExplosionSignal& signal);
    void OnReturnedToPool(const CarReturnedToPoolSignal& signal);
    void OnRemoved(const CarRemovedSignal& signal);

    InputActionId sitToVehicleActionId;

    SignalBus* _signalBus = nullptr;
    IInputService* _inputService = nullptr;
    IVehicleAvailableService* _vehicleAvailableService = nullptr;
    IInteractableOfferStorage* _interactableOfferStorage = nullptr;
    IHeroRules* _heroRules = nullptr;
    Ref<SphereCollider> _sphereCollider;
    std::vector<Ref<IVehicle>> VehiclesAround;  // in order of arrival
    Ref<IVehicle> _closestVehicle, _lastClosestVehicle;
    Event<> _onRequestToSit;
    float _lastSeated = -1;  // s, game time
    Routine _asking;
    Subscriptions _subscriptions;

    DESCRIBED(VehicleDetector)
};

}  // namespace game
