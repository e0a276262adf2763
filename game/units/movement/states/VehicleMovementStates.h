#pragma once
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/loop/Cancellation.h"
#include "game/common/input/ButtonState.h"
#include "game/units/movement/states/AbstractMovementState.h"
#include "game/units/movement/states/MovementStateSettings.h"

namespace game {

class ICameraManager;
class IHeroRules;
class IInputActionControl;
class IInputService;
class IPassengerControlModule;
class IVehicle;

/// The unit takes a seat, if one is free.
class SitToVehicleMovementState final : public AbstractMovementState {
public:
    SitToVehicleMovementState(IUnit* unit, IPassengerControlModule* passengerControlModule)
        : AbstractMovementState(unit), _passengerControlModule(passengerControlModule) {}
    void Enter() override;
    void Exit() override;
    void Move(Vector2, Vector2, float) override {}

private:
    IPassengerControlModule* _passengerControlModule;
    CancellationSource _cts;
};

/// The player drives, or rides along.
class VehicleMovementState final : public AbstractMovementState {
public:
    VehicleMovementState(IUnit* unit, IInputService* inputs, ICameraManager* cameraManager, IHeroRules* heroRules);
    void Enter() override;
    void Exit() override;
    void Move(Vector2 moveDirection, Vector2 lookDirection, float deltaTime) override;

private:
    void OnSeated(IVehicle* vehicle, bool isInVehicle);
    void LeaveCamera();
    void OnLeaveVehicleSetState(ButtonState state);

    IInputService* _inputs;
    ICameraManager* _cameraManager;
    IHeroRules* _heroRules;
    Ref<IVehicle> _vehicle;
    IInputActionControl* _brakeAction = nullptr;
    Subscription _leaveButton, _seat;
    bool _canControlVehicle = false;
    Subscription _revival;
};

/// An NPC in a vehicle, which other code steers.
class NpcVehicleMovementState final : public AbstractMovementState {
public:
    using AbstractMovementState::AbstractMovementState;
    void Enter() override;
    void Exit() override;
    void Move(Vector2, Vector2, float) override {}

private:
    bool _controlVehicle = false;
    Ref<IVehicle> _vehicle;
};

/// The unit gets out; at speed, it falls.
class LeaveVehicleMovementState final : public AbstractMovementState {
public:
    LeaveVehicleMovementState(IUnit* unit, const LeaveVehicleStateSettings& settings)
        : AbstractMovementState(unit), _settings(settings) {}
    void Enter() override;
    void Exit() override;
    void Move(Vector2, Vector2, float) override {}

private:
    const LeaveVehicleStateSettings& _settings;
};

}  // namespace game
