#include "game/Features/PassengerControl/PassengerControlModule.h"

#include "engine/loop/Waits.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Transform.h"
#include "game/DefaultUtils/SignalBus.h"
#include "game/Features/PassengerControl/VehicleTheftSignal.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Units/CoreUnit/Animator/IUnitAnimator.h"
#include "game/Units/CoreUnit/Animator/UnitAnimatorUtility.h"
#include "game/Units/CoreUnit/Attributes/IUnitAttributesState.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/Combat/ICombatManager.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/Movement/IUnitMovement.h"
#include "game/Units/CoreUnit/Movement/MovementUtility.h"
#include "game/Units/CoreUnit/Ragdolls/IRagdoll.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/CoreUnit/UnitLayerUtility.h"
#include "game/Units/CoreUnit/VehicleDetector/UnitVehicleUtility.h"
#include "game/Units/TestShooterMechanics/IWeaponController.h"
#include "game/Vehicles/IVehicle.h"
#include "game/Vehicles/IVehicleSeatSystem.h"
#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"

namespace game {

BINDING(PassengerControlModule) { builder.BindInterfacesTo<PassengerControlModule>(); }

PassengerControlModule::PassengerControlModule(SignalBus* signalBus)
    : _signalBus(AssertUtils::NotNull(signalBus, "signalBus")) {}

IVehicleSeatPlace* PassengerControlModule::TryGetSeat(IVehicle* vehicle, IUnit* passenger, bool canStealDriverPlace) {
    const IVehicleSeatSystem* seats = vehicle->VehicleSeatSystem();
    if (seats == nullptr) return nullptr;
    if (passenger->IsPlayer()) return seats->GetDriverPlace();
    IVehicleSeatPlace* seat = seats->GetFreeSeat();
    return seat == nullptr && canStealDriverPlace ? seats->GetDriverPlace() : seat;
}

Task<bool> PassengerControlModule::TryTakeVehicleSeat(IVehicle* vehicle, IUnit* passenger, IVehicleSeatPlace* seatPlace,
                                                      CancellationToken) {
    Seat(vehicle, passenger, seatPlace);
    co_await NextUpdate{};
    co_return true;
}

void PassengerControlModule::Seat(IVehicle* vehicle, IUnit* passenger, IVehicleSeatPlace* seatPlace) {
    IUnitState& state = *passenger->State();
    IUnitAnimator& animator = *passenger->Animator();
    IUnitBody& body = *passenger->Body();

    state.Attributes()->TryRemove(UnitAttributesUtility::SitToVehicleRequested);
    if (passenger->CombatManager() != nullptr) passenger->CombatManager()->InterruptAll();
    if (seatPlace->IsOccupied()) {
        IUnit* driver = seatPlace->Passenger();
        UnitVehicleUtility::TryLeaveVehicle(driver);
        _signalBus.Fire(VehicleTheftSignal{vehicle, passenger, driver});
    }
    if (passenger->WeaponController() != nullptr) passenger->WeaponController()->HideWeapon();
    animator.SetMovementSpeed(0);
    animator.SetMovementDirection(Vector2{0});
    animator.SetTurnSpeed(0);
    passenger->Movement()->StopMove();
    body.CharacterController()->SetEnabled(false);
    body.SetVelocity(Vector3{0});

    state.SetCurrentVehicleSeat(seatPlace);
    seatPlace->TakePlace(passenger);
    state.SetVehicle(vehicle);
    state.SetForceSeatVehicle(nullptr);
    MovementUtility::RemoveMovingAttribute(state);
    animator.ResetAllTriggers();
    UnitLayerUtility::UseSkillLayer(&body);
    animator.Ragdoll()->Restore();
    animator.Ragdoll()->TryEnableKinematic();
    UnitAnimatorUtility::SetInVehicle(&animator, true, seatPlace);
    body.Transform()->SetParent(seatPlace->PointToSeat(), false);
    body.Transform()->SetLocalPose(Vector3{0}, {1, 0, 0, 0});
    state.Attributes()->TryApply(UnitAttributesUtility::InVehicle);

    vehicle->SetRawSteerState(false);
    if (seatPlace->ControlsAvailable() && passenger->IsPlayer()) vehicle->WakeUp();
    vehicle->SetIsEnemyOwner(seatPlace->ControlsAvailable());
}

}  // namespace game
