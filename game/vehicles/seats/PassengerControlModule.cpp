#include "game/vehicles/seats/PassengerControlModule.h"

#include "engine/base/Geometry.h"
#include "engine/loop/Waits.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Transform.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/units/IUnit.h"
#include "game/units/UnitLayerUtility.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/UnitAnimatorUtility.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/movement/MovementUtility.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"
#include "game/vehicles/seats/VehicleTheftSignal.h"

namespace game {
namespace {

/// Or the driver would stand in the thief, who is getting in where he got out.
void StepAside(IUnit& driver, const IVehicle& vehicle, Vector3 thief) {
    constexpr float Step = 0.9f;  // m
    const Vector3 back = vehicle.Forward() * -Step;
    const Vector3 door = driver.Body()->Position();
    driver.Body()->Move(Dot(thief - door, back) > Step * Step / 2 ? -back : back);
}

}  // namespace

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
    body.CharacterController()->SetEnabled(false);
    if (seatPlace->IsOccupied()) {
        IUnit* driver = seatPlace->Passenger();
        UnitVehicleUtility::TryLeaveVehicle(driver);
        StepAside(*driver, *vehicle, body.Position());
        _signalBus.Fire(VehicleTheftSignal{vehicle, passenger, driver});
    }
    if (passenger->WeaponController() != nullptr) passenger->WeaponController()->HideWeapon();
    animator.SetMovementSpeed(0);
    animator.SetMovementDirection(Vector2{0});
    animator.SetTurnSpeed(0);
    passenger->Movement()->StopMove();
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
