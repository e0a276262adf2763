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

// ---- what transitions ask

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

std::shared_ptr<IMovementStateMachine> KorvexMovementStateMachineFactory::GetStateMachine(
    const ThirdPersonMovementSettings& settings) {
    auto machine = std::make_shared<ThirdPersonMovementStateMachine>();
    auto keep = [&machine]<class State>(std::shared_ptr<State> state) { return machine->Keep(std::move(state)); };
    IUnit* unit = Unit;
    auto* freeFall = keep(MakeShared<KorvexFreeFallMovementState>(unit, settings.KorvexFreeFallMoveSettings));
    IBaseState* landing = keep(
        MakeShared<FreeFallLandingMovementState>(unit, settings.freeFallSettings, _services.CameraManager, freeFall));
    IBaseState* rope = keep(MakeShared<OnRopeMovementState>(unit));
    IBaseState* grounded = keep(
        MakeShared<KorvexGroundedMovementState>(unit, settings.KorvexGroundedMoveSettings, _services.SignalObservable));
    IBaseState* ragdoll = keep(MakeShared<KorvexRagdollMovementState>(unit, settings.KorvexRagdollMovementSettings));
    IBaseState* empty = keep(MakeShared<EmptyMovementState>(unit));
    IBaseState* dead = keep(MakeShared<DeadMovementState>(unit));
    IBaseState* cinematic = keep(MakeShared<CinematicMovementState>(unit));
    IBaseState* sitToVehicle = keep(MakeShared<SitToVehicleMovementState>(unit, _services.PassengerControlModule));
    IBaseState* vehicle = nullptr;
    if (unit->IsPlayer()) {
        vehicle = keep(MakeShared<VehicleMovementState>(unit, _services.InputService, _services.CameraManager));
    } else {
        vehicle = keep(MakeShared<NpcVehicleMovementState>(unit));
    }
    IBaseState* leaveVehicle =
        keep(MakeShared<LeaveVehicleMovementState>(unit, settings.KorvexLeaveVehicleStateSettings));
    IBaseState* idle = keep(MakeShared<IdleMovementState>(unit));

    // The conditions live on in the machine, without this factory.
    struct Conditions : BaseMovementStateMachineFactory {
        explicit Conditions(IUnit* unit) : BaseMovementStateMachineFactory(unit) {}
        using BaseMovementStateMachineFactory::CanRunOnGround;
        using BaseMovementStateMachineFactory::CanStartFall;
        using BaseMovementStateMachineFactory::CanStartLanding;
        using BaseMovementStateMachineFactory::IsGrounded;
        using BaseMovementStateMachineFactory::IsIdle;
        using BaseMovementStateMachineFactory::IsLeaveVehicle;
        using BaseMovementStateMachineFactory::IsRagdollActive;
        using BaseMovementStateMachineFactory::IsThrown;
        using BaseMovementStateMachineFactory::LandingFailed;
        using BaseMovementStateMachineFactory::SkillOrReactionRunning;
    };
    const Conditions is(unit);
    auto any = [&machine](IBaseState* to, auto condition) {
        machine->AddAnyTransition(std::make_shared<Transition>(to, condition));
    };
    auto from = [&machine](IBaseState* state, IBaseState* to, auto condition) {
        machine->AddTransition(state, std::make_shared<Transition>(to, condition));
    };

    if (unit->IsPlayer()) {
        IBaseState* godMode = keep(MakeShared<GodModeMovementState>(unit, settings.KorvexGodModeMovementStateSettings,
                                                                    _services.InputService));
        IPlayerUnitCheats* cheats = _services.PlayerUnitCheats;
        auto flies = [cheats, is] { return cheats->IsGodModeActive() && !is.IsRagdollActive(); };
        any(godMode, flies);
        if (settings.TornadoChallengeStateSettings != nullptr) {
            IBaseState* fallControllable =
                keep(MakeShared<FallControllableMovementState>(unit, *settings.TornadoChallengeStateSettings));
            any(fallControllable, [unit] { return unit->State()->IsTornadoChallenge() && !unit->State()->IsDead(); });
            from(fallControllable, freeFall, [unit] { return !unit->State()->IsTornadoChallenge(); });
        }
        from(godMode, empty, [cheats] { return !cheats->IsGodModeActive(); });
        from(ragdoll, godMode, flies);
    }
    any(idle, [is] { return is.IsIdle(); });
    any(empty, [unit] {
        return !unit->IsActive() || (unit->Acrobatics() != nullptr && unit->Acrobatics()->IsPerformAction());
    });
    any(dead, [unit] { return unit->State()->IsDead(); });
    any(cinematic, [unit] { return unit->State()->IsCinematicPlaying(); });
    any(ragdoll, [is] { return is.IsRagdollActive(); });

    from(idle, empty, [is] { return !is.IsIdle(); });
    from(cinematic, empty, [unit] { return !unit->State()->IsCinematicPlaying(); });
    from(grounded, sitToVehicle, [unit] { return unit->State()->SitToVehicleRequested(); });
    from(sitToVehicle, vehicle, [unit] { return unit->State()->InVehicle(); });
    from(sitToVehicle, grounded,
         [unit] { return !unit->State()->InVehicle() && !unit->State()->SitToVehicleRequested(); });
    from(vehicle, leaveVehicle, [unit, is] { return is.IsLeaveVehicle() || !unit->State()->InVehicle(); });
    from(leaveVehicle, grounded, [is] { return !is.IsLeaveVehicle(); });
    from(empty, rope, [unit] { return unit->State()->IsOnRope(); });
    from(freeFall, rope, [unit] { return unit->State()->IsOnRope(); });
    from(rope, empty, [unit] { return !unit->State()->IsOnRope(); });
    from(empty, freeFall, [is] { return is.CanStartFall(); });
    from(empty, landing, [is] { return is.CanStartLanding(); });
    from(empty, grounded, [is] { return is.CanRunOnGround(); });
    from(dead, grounded, [is] { return is.CanRunOnGround(); });
    from(landing, grounded, [is] { return is.CanRunOnGround(); });
    from(freeFall, landing,
         [is, freeFall] { return is.IsGrounded() && freeFall->ComesDownHard() && !is.SkillOrReactionRunning(); });
    from(freeFall, grounded, [is] { return is.CanRunOnGround(); });
    from(landing, empty, [is] { return is.SkillOrReactionRunning(); });
    from(landing, freeFall, [is] { return is.LandingFailed(); });
    from(grounded, freeFall, [is] { return is.CanStartFall(); });
    from(grounded, empty, [is] { return is.IsThrown(); });  // else it would be pressed to the ground
    from(ragdoll, grounded, [is] { return is.CanRunOnGround(); });
    from(ragdoll, freeFall, [is] { return is.CanStartFall(); });
    machine->SetState(empty);
    return machine;
}

// ---- which one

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
