#pragma once
#include "engine/container/Implements.h"
#include "game/units/movement/states/IMovementStateMachineFactory.h"

namespace game {
using namespace engine;

class ICameraManager;
class IHeroRules;
class IInputService;
class IMovementStateMachineFactoryConfiguration;
class IPassengerControlModule;
class IPlayerUnitCheats;
class ISignalObservable;
class ThirdPersonMovementStateMachine;

struct MovementServices {
    IPlayerUnitCheats* PlayerUnitCheats;
    ICameraManager* CameraManager;
    IInputService* InputService;
    ISignalObservable* SignalObservable;
    IPassengerControlModule* PassengerControlModule;
    IHeroRules* HeroRules;
};

/// The conditions for transitions in a unit's movement.
class BaseMovementStateMachineFactory {
public:
    explicit BaseMovementStateMachineFactory(IUnit* unit) : Unit(unit) {}
    bool IsGrounded() const;
    bool IsSitting() const;
    bool IsLanding() const;
    bool HasActiveSkills() const;
    bool HasActiveReactions() const;
    bool SkillOrReactionRunning() const { return HasActiveSkills() || HasActiveReactions(); }
    bool IsRagdollActive() const;
    bool IsIdle() const;
    bool IsLeaveVehicle() const;
    bool IsThrown() const;  // a blow is sending it flying
    bool CanStartFall() const;
    bool CanStartLanding() const;
    bool LandingFailed() const;
    bool CanRunOnGround() const;

protected:
    IUnit* Unit;
};

class KorvexMovementStateMachineFactory final : public BaseMovementStateMachineFactory,
                                                public IMovementStateMachineFactory {
public:
    KorvexMovementStateMachineFactory(IUnit* unit, const MovementServices& services)
        : BaseMovementStateMachineFactory(unit), _services(services) {}
    std::shared_ptr<IMovementStateMachine> GetStateMachine(const ThirdPersonMovementSettings& settings) override;

private:
    struct States;
    States MakeStates(ThirdPersonMovementStateMachine& machine, const ThirdPersonMovementSettings& settings) const;
    void AddPlayersStates(ThirdPersonMovementStateMachine& machine, const ThirdPersonMovementSettings& settings,
                          const States& states) const;

    MovementServices _services;
};

class AbstractMovementStateMachineFactory final : public Implements<IAbstractMovementStateMachineFactory> {
public:
    AbstractMovementStateMachineFactory(IMovementStateMachineFactoryConfiguration* configuration,
                                        IPlayerUnitCheats* playerUnitCheats, ICameraManager* cameraManager,
                                        IInputService* inputService, ISignalObservable* signalObservable,
                                        IPassengerControlModule* passengerControlModule, IHeroRules* heroRules)
        : _configuration(configuration), _services{playerUnitCheats, cameraManager,          inputService,
                                                   signalObservable, passengerControlModule, heroRules} {}
    std::shared_ptr<IMovementStateMachineFactory> GetFactory(IUnit* unit) override;
    std::shared_ptr<IMovementStateMachine> GetStateMachine(IUnit* unit) override;

private:
    IMovementStateMachineFactoryConfiguration* _configuration;
    MovementServices _services;
};

}  // namespace game
