#include "game/vehicles/boarding/VehicleDetector.h"

#include <algorithm>
#include <limits>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/common/SignalBus.h"
#include "game/common/input/IInputService.h"
#include "game/common/signals/Signals.h"
#include "game/units/DetectVehicleSignal.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/interactions/IInteractableOffer.h"
#include "game/units/player/IHeroRules.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicleAvailableService.h"

namespace game {

DESCRIBE_DERIVED(VehicleDetector, UnitComponent, sitToVehicleActionId)

void VehicleDetector::Construct(SignalBus* signalBus, IInputService* inputService,
                                IVehicleAvailableService* vehicleAvailableService,
                                IInteractableOfferStorage* interactableOfferStorage, IHeroRules* heroRules) {
    _signalBus = signalBus;
    _inputService = inputService;
    _vehicleAvailableService = vehicleAvailableService;
    _interactableOfferStorage = interactableOfferStorage;
    _heroRules = heroRules;
    if (sitToVehicleActionId.IsMissing()) return;
    _inputService->GetState(sitToVehicleActionId)->OnSetState().Add({this, &VehicleDetector::SetButtonState});
}

void VehicleDetector::OnStart() {
    _sphereCollider = Object().Get<SphereCollider>();
    _subscriptions.Add(_signalBus->Listen<CarExplosionSignal>({this, &VehicleDetector::OnExplosion}));
    _subscriptions.Add(_signalBus->Listen<CarReturnedToPoolSignal>({this, &VehicleDetector::OnReturnedToPool}));
    _subscriptions.Add(_signalBus->Listen<CarRemovedSignal>({this, &VehicleDetector::OnRemoved}));
}
void VehicleDetector::OnDestroyed() { _subscriptions.Clear(); }

// ---- vehicles nearby

bool VehicleDetector::IsFree(IVehicle* vehicle) const {
    return vehicle->IsFree() || _vehicleAvailableService->CheckFreeCar(vehicle);
}
bool VehicleDetector::IsAround(IVehicle* vehicle) const {
    return std::ranges::find(VehiclesAround, vehicle) != VehiclesAround.end();
}
bool VehicleDetector::HasVehicleToTake() const {
    return std::ranges::any_of(VehiclesAround, [this](const Ref<IVehicle>& vehicle) {
        return vehicle && vehicle->CanDrive() && IsFree(vehicle.Get());
    });
}
void VehicleDetector::Tell(IVehicle* vehicle, bool isDetected, bool hasAnyVehicleAround) {
    _signalBus->Fire(DetectVehicleSignal{Unit(), vehicle, isDetected, hasAnyVehicleAround});
}

void VehicleDetector::OnTriggerEntered(Collider&, Collider& other) {
    if (other.Object().Tag() != VehicleTagName) return;
    auto* vehicle = other.Object().Get<IVehicle>();
    if (vehicle == nullptr || IsAround(vehicle)) return;
    VehiclesAround.emplace_back(vehicle);
    Tell(vehicle, false, HasVehicleToTake());
}
void VehicleDetector::OnTriggerLeft(Collider&, Collider& other) {
    if (other.Object().Tag() != VehicleTagName) return;
    auto* vehicle = other.Object().Get<IVehicle>();
    if (vehicle != nullptr && IsAround(vehicle)) RemoveVehicle(vehicle);
}
/// Offers every nearby vehicle that he doesn't own. He may have bought one elsewhere in the meantime.
void VehicleDetector::OnUpdate() {
    if (Unit()->State()->InVehicle()) _lastSeated = Clock::Time();
    for (const Ref<IVehicle>& vehicle : VehiclesAround) {
        IInteractableOffer* offer = vehicle ? OfferOf(vehicle.Get()) : nullptr;
        if (offer == nullptr) continue;
        if (IsFree(vehicle.Get())) {
            _interactableOfferStorage->RemoveItem(offer);
        } else {
            _interactableOfferStorage->AddItem(offer);
        }
    }
}

IInteractableOffer* VehicleDetector::OfferOf(IVehicle* vehicle) {
    const auto* component = dynamic_cast<Component*>(vehicle);
    return component == nullptr ? nullptr : component->Object().Get<IInteractableOffer>();
}
void VehicleDetector::RemoveVehicle(IVehicle* vehicle) {
    std::erase(VehiclesAround, vehicle);
    if (IInteractableOffer* offer = OfferOf(vehicle)) _interactableOfferStorage->RemoveItem(offer);
    Tell(vehicle, true, HasVehicleToTake());
}
void VehicleDetector::OnExplosion(const CarExplosionSignal& signal) { RemoveVehicle(signal.Vehicle); }
void VehicleDetector::OnReturnedToPool(const CarReturnedToPoolSignal& signal) { RemoveVehicle(signal.Vehicle); }
void VehicleDetector::OnRemoved(const CarRemovedSignal& signal) { RemoveVehicle(signal.Vehicle); }

// Forgets the cars nearby, as the hero has been moved elsewhere.
void VehicleDetector::RemoveAroundCars() {
    if (!_sphereCollider) return;
    const Vector3 place = Unit()->Body()->Position();
    for (const Ref<IVehicle>& vehicle : std::vector(VehiclesAround)) {
        if (!vehicle || Distance(vehicle->Position(), place) <= 2 * _sphereCollider->Radius()) continue;
        RemoveVehicle(vehicle.Get());
    }
}

// ---- choosing one

void VehicleDetector::SetButtonState(ButtonState state) {
    constexpr float JustOut = 0.4f;  // s: the press was meant to get him out, as somebody was dragging him out
    if (state != ButtonState::Press || VehiclesAround.empty() || !_heroRules->May(HeroAct::UseCar)) return;
    if (!Unit()->State()->InVehicle() && Clock::Time() < _lastSeated + JustOut) return;
    SelectClosestFreeVehicle();
    if (!_closestVehicle || !IsFree(_closestVehicle.Get())) return;
    if (_onRequestToSit.HasHandlers() || Unit()->State()->InVehicle()) {
        _onRequestToSit();
    } else {
        _asking = AskOnceHeard();
        _asking.Start(*this);
    }
}

/// A press also counts if he is still jumping over something next to the car.
Routine VehicleDetector::AskOnceHeard() {
    constexpr float Patience = 0.5f;  // s
    const float end = Clock::Time() + Patience;
    while (!_onRequestToSit.HasHandlers() && Clock::Time() < end) co_await NextFrame{};
    if (_closestVehicle && IsFree(_closestVehicle.Get()) && _heroRules->May(HeroAct::UseCar)) _onRequestToSit();
}

void VehicleDetector::SelectClosestFreeVehicle() {
    const Vector3 place = Unit()->Body()->Position();
    IVehicle* closest = nullptr;
    float least = std::numeric_limits<float>::max();
    for (const Ref<IVehicle>& vehicle : VehiclesAround) {
        if (!vehicle || !vehicle->CanDrive() || !IsFree(vehicle.Get())) continue;
        const float distance = SquaredLength(vehicle->Position() - place);
        if (distance >= least) continue;
        least = distance;
        closest = vehicle.Get();
    }
    SetClosestVehicle(closest);
}

void VehicleDetector::SelectPaidVehicle() {
    const auto paid = std::ranges::find_if(VehiclesAround, [this](const Ref<IVehicle>& vehicle) {
        return vehicle && vehicle->CanDrive() && !IsFree(vehicle.Get());
    });
    SetClosestVehicle(paid == VehiclesAround.end() ? nullptr : paid->Get());
    Tell(ClosestVehicle(), false, true);
}

void VehicleDetector::SetClosestVehicle(IVehicle* vehicle) {
    _closestVehicle = vehicle;
    if (vehicle != nullptr) _lastClosestVehicle = vehicle;
}

}  // namespace game
