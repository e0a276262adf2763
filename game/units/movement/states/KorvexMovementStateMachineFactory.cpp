#include "game/units/movement/states/KorvexMovementStateMachineFactory.h"

#include <array>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "game/common/Binding.h"
#include "game/common/Transition.h"
#include "game/common/settings/IPlayerUnitCheats.h"
#include "game/units/IUnit.h"
#include "game/units/acrobatics/IAcrobatics.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/movement/states/AirMovementStates.h"
#include "game/units/movement/states/FlightMovementStates.h"
#include "game/units/movement/states/KorvexGroundedMovementState.h"
#include "game/units/movement/states/KorvexRagdollMovementState.h"
#include "game/units/movement/states/OnRopeMovementState.h"
#include "game/units/movement/states/RestingMovementStates.h"
#include "game/units/movement/states/ThirdPersonMovementStateMachine.h"
#include "game/units/movement/states/VehicleMovementStates.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/reactions/IUnitReactionManager.h"
#include "game/units/skills/IActiveSkillsManager.h"
#include "game/units/state/IUnitState.h"

namespace game {

BINDING(AbstractMovementStateMachineFactory) { builder.BindInterfacesTo<AbstractMovementStateMachineFactory>(); }

// ---- conditions for transitions

using Attributes = UnitAttributesUtility;

bool BaseMovementStateMachineFactory::IsGrounded() const { return Unit->State()->IsOnGround(); }
bool BaseMovementStateMachineFactory::IsSitting() const { return Unit->State()->IsSitting(); }
bool BaseMovementStateMachineFactory::IsLanding() const {
    return Unit->State()->Attributes()->Has(Attributes::Landing);
}
bool BaseMovementStateMachineFactory::HasActiveSkills() const {
    const ICombatManager* combat = Unit->CombatManager();
    return combat != nullptr && combat->ActiveSkills() != nullptr && combat->ActiveSkills()->ActiveSkillsAmount() > 0;
}
bool BaseMovementStateMachineFactory::HasActiveReactions() const {
    const ICombatManager* combat = Unit->CombatManager();
    return combat != nullptr && combat->ReactionManager() != nullptr && combat->ReactionManager()->HasActive();
}
bool BaseMovementStateMachineFactory::IsRagdollActive() const {
    return Unit->HasAnimator() && Unit->Animator()->Ragdoll() != nullptr && Unit->Animator()->Ragdoll()->IsRagdolled();
}
bool BaseMovementStateMachineFactory::IsIdle() const {
    return Unit->State()->Attributes()->Has(Attributes::Dance) || Unit->State()->Attributes()->Has(Attributes::Idle);
}
bool BaseMovementStateMachineFactory::IsLeaveVehicle() const {
    return Unit->State()->Attributes()->Has(Attributes::LeaveVehicle);
}
bool BaseMovementStateMachineFactory::IsThrown() const {
    return Unit->State()->Attributes()->HasAny(std::array{Attributes::FlyingUp, Attributes::FlyingDown});
}
bool BaseMovementStateMachineFactory::CanStartFall() const {
    return !IsGrounded() && !SkillOrReactionRunning() && !IsRagdollActive();
}
bool BaseMovementStateMachineFactory::CanStartLanding() const { return IsLanding() && !SkillOrReactionRunning(); }
bool BaseMovementStateMachineFactory::LandingFailed() const {
    return !SkillOrReactionRunning() && !IsLanding() && !IsGrounded();
}
bool BaseMovementStateMachineFactory::CanRunOnGround() const {
    return IsGrounded() && Unit->CanMove() && !HasActiveReactions() && !IsSitting() && !IsRagdollActive() &&
           !Unit->State()->InVehicle();
}

// ---- the machine

struct KorvexMovementStateMachineFactory::States {
    KorvexFreeFallMovementState* FreeFall;
    IBaseState *Landing, *Rope, *Grounded, *Ragdoll, *Empty, *Dead, *Cinematic, *SitToVehicle, *Vehicle, *LeaveVehicle,
        *Idle;
};

KorvexMovementStateMachineFactory::States KorvexMovementStateMachineFactory::MakeStates(
    ThirdPersonMovementStateMachine& machine, const ThirdPersonMovementSettings& settings) const {
    const auto keep = [&machine]<class State>(std::shared_ptr<State> state) { return machine.Keep(std::move(state)); };
    States states{};
    states.FreeFall = keep(MakeShared<KorvexFreeFallMovementState>(Unit, settings.KorvexFreeFallMoveSettings));
    states.Landing = keep(MakeShared<FreeFallLandingMovementState>(Unit, settings.freeFallSettings,
                                                                   _services.CameraManager, states.FreeFall));
    states.Rope = keep(MakeShared<OnRopeMovementState>(Unit));
    states.Grounded = keep(
        MakeShared<KorvexGroundedMovementState>(Unit, settings.KorvexGroundedMoveSettings, _services.SignalObservable));
    states.Ragdoll = keep(MakeShared<KorvexRagdollMovementState>(Unit, settings.KorvexRagdollMovementSettings));
    states.Empty = keep(MakeShared<EmptyMovementState>(Unit));
    states.Dead = keep(MakeShared<DeadMovementState>(Unit));
    states.Cinematic = keep(MakeShared<CinematicMovementState>(Unit));
    states.SitToVehicle = keep(MakeShared<SitToVehicleMovementState>(Unit, _services.PassengerControlModule));
    if (Unit->IsPlayer()) {
        states.Vehicle = keep(MakeShared<VehicleMovementState>(Unit, _services.InputService, _services.CameraManager,
                                                               _services.HeroRules));
    } else {
        states.Vehicle = keep(MakeShared<NpcVehicleMovementState>(Unit));
    }
    states.LeaveVehicle = keep(MakeShared<LeaveVehicleMovementState>(Unit, settings.KorvexLeaveVehicleStateSettings));
    states.Idle = keep(MakeShared<IdleMovementState>(Unit));
    return states;
}

void KorvexMovementStateMachineFactory::AddPlayersStates(ThirdPersonMovementStateMachine& machine,
                                                         const ThirdPersonMovementSettings& settings,
                                                         const States& states) const {
    IUnit* unit = Unit;
    const TransitionRules rules(machine);
    IBaseState* godMode = machine.Keep(
        MakeShared<GodModeMovementState>(unit, settings.KorvexGodModeMovementStateSettings, _services.InputService));
    IPlayerUnitCheats* cheats = _services.PlayerUnitCheats;
    const BaseMovementStateMachineFactory is(unit);
    const auto flies = [cheats, is] { return cheats->IsGodModeActive() && !is.IsRagdollActive(); };
    rules.FromAny(godMode, flies);
    if (settings.TornadoChallengeStateSettings != nullptr) {
        IBaseState* fallControllable =
            machine.Keep(MakeShared<FallControllableMovementState>(unit, *settings.TornadoChallengeStateSettings));
        rules.FromAny(fallControllable,
                      [unit] { return unit->State()->IsTornadoChallenge() && !unit->State()->IsDead(); });
        rules.From(fallControllable, states.FreeFall, [unit] { return !unit->State()->IsTornadoChallenge(); });
    }
    rules.From(godMode, states.Empty, [cheats] { return !cheats->IsGodModeActive(); });
    rules.From(states.Ragdoll, godMode, flies);
    // A jump off a roof ends like a fall from it, one from a trampoline on his feet.
    rules.From(states.Empty, states.Landing, [unit, is, fall = states.FreeFall] {
        return is.IsGrounded() && fall->ComesDownHard() && !is.SkillOrReactionRunning() &&
               !unit->State()->Attributes()->Has(Attributes::HasTrampolineImpulse);
    });
}

std::shared_ptr<IMovementStateMachine> KorvexMovementStateMachineFactory::GetStateMachine(
    const ThirdPersonMovementSettings& settings) {
    auto machine = std::make_shared<ThirdPersonMovementStateMachine>();
    const States states = MakeStates(*machine, settings);
    if (Unit->IsPlayer()) AddPlayersStates(*machine, settings, states);

    // The conditions stay in the machine after this factory is gone.
    IUnit* unit = Unit;
    const BaseMovementStateMachineFactory is(unit);
    const TransitionRules rules(*machine);
    rules.FromAny(states.Idle, [is] { return is.IsIdle(); });
    rules.FromAny(states.Empty, [unit] {
        return !unit->IsActive() || (unit->Acrobatics() != nullptr && unit->Acrobatics()->IsPerformAction());
    });
    rules.FromAny(states.Dead, [unit] { return unit->State()->IsDead(); });
    rules.FromAny(states.Cinematic, [unit] { return unit->State()->IsCinematicPlaying(); });
    rules.FromAny(states.Ragdoll, [is] { return is.IsRagdollActive(); });
    // This includes somebody who was in a cutscene in the vehicle, or dead for a while.
    rules.FromAny(states.Vehicle, [unit, is] {
        return unit->State()->InVehicle() && unit->State()->CurrentVehicle() != nullptr && !is.IsLeaveVehicle();
    });

    rules.From(states.Idle, states.Empty, [is] { return !is.IsIdle(); });
    rules.From(states.Cinematic, states.Empty, [unit] { return !unit->State()->IsCinematicPlaying(); });
    rules.From(states.Grounded, states.SitToVehicle, [unit] { return unit->State()->SitToVehicleRequested(); });
    rules.From(states.SitToVehicle, states.Grounded,
               [unit] { return !unit->State()->InVehicle() && !unit->State()->SitToVehicleRequested(); });
    rules.From(states.Vehicle, states.LeaveVehicle,
               [unit, is] { return is.IsLeaveVehicle() || !unit->State()->InVehicle(); });
    rules.From(states.LeaveVehicle, states.Grounded, [is] { return !is.IsLeaveVehicle(); });
    rules.From(states.Empty, states.Rope, [unit] { return unit->State()->IsOnRope(); });
    rules.From(states.FreeFall, states.Rope, [unit] { return unit->State()->IsOnRope(); });
    rules.From(states.Rope, states.Empty, [unit] { return !unit->State()->IsOnRope(); });
    rules.From(states.Empty, states.FreeFall, [is] { return is.CanStartFall(); });
    rules.From(states.Empty, states.Landing, [is] { return is.CanStartLanding(); });
    rules.From(states.Empty, states.Grounded, [is] { return is.CanRunOnGround(); });
    rules.From(states.Dead, states.Grounded, [is] { return is.CanRunOnGround(); });
    rules.From(states.Landing, states.Grounded, [is] { return is.CanRunOnGround(); });
    rules.From(states.FreeFall, states.Landing, [is, freeFall = states.FreeFall] {
        return is.IsGrounded() && freeFall->ComesDownHard() && !is.SkillOrReactionRunning();
    });
    rules.From(states.FreeFall, states.Grounded, [is] { return is.CanRunOnGround(); });
    rules.From(states.Landing, states.Empty, [is] { return is.SkillOrReactionRunning(); });
    rules.From(states.Landing, states.FreeFall, [is] { return is.LandingFailed(); });
    rules.From(states.Grounded, states.FreeFall, [is] { return is.CanStartFall(); });
    rules.From(states.Grounded, states.Empty, [is] { return is.IsThrown(); });  // or it would be pressed to the ground
    rules.From(states.Ragdoll, states.Grounded, [is] { return is.CanRunOnGround(); });
    rules.From(states.Ragdoll, states.FreeFall, [is] { return is.CanStartFall(); });
    machine->SetState(states.Empty);
    return machine;
}

// ---- choosing a factory

std::shared_ptr<IMovementStateMachineFactory> AbstractMovementStateMachineFactory::GetFactory(IUnit* unit) {
    const MovementStateMachineFactoryType type = _configuration->GetStateMachineFactoryType(unit);
    if (type != MovementStateMachineFactoryType::KorvexHuman) {
        throw NotImplementedError(Format("Movement factory for ({0}) not implemented", static_cast<int>(type)));
    }
    return std::make_shared<KorvexMovementStateMachineFactory>(unit, _services);
}
std::shared_ptr<IMovementStateMachine> AbstractMovementStateMachineFactory::GetStateMachine(IUnit* unit) {
    const ThirdPersonMovementSettings& settings = _configuration->GetStateMachineSettings(unit);
    return GetFactory(unit)->GetStateMachine(settings);
}

}  // namespace game
