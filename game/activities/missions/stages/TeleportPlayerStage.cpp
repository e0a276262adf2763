#include "game/activities/missions/stages/TeleportPlayerStage.h"

#include "engine/base/Log.h"
#include "engine/loop/Waits.h"
#include "game/camera/IPlayerTransformFollower.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/UnitAnimatorUtility.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"

namespace game {

DESCRIBE_DERIVED(TeleportPlayerStageConfig, AbstractMissionStageConfig, TeleportPoint, CanTeleportVehicle)

static const MissionStages::Kind<TeleportPlayerStageConfig, TeleportPlayerStage> s_kind;

void TeleportPlayerStage::AddFailConfigs(FailConfigs& configs) {
    configs.push_back(std::make_unique<PredicateFailStageListenerConfig>(FailMissionStageReason::Restart,
                                                                         [this] { return _isStuck; }));
}

Task<> TeleportPlayerStage::OnPrepareAsync(CancellationToken /*cancellationToken*/) {
    _point = &PositionsProvider->Get(Config.TeleportPoint);
    SetActiveInput(false);
    _isStageComplete = false;
    co_return;
}

void TeleportPlayerStage::OnEnter() { TeleportAsync().Forget(); }

Task<> TeleportPlayerStage::TeleportAsync() {
    co_await CoverScreenAsync();
    try {
        if (Player()->State()->InVehicle() && Config.CanTeleportVehicle) {
            co_await TeleportVehicle();
        } else {
            co_await TeleportPlayer();
        }
        _isStageComplete = true;
    } catch (const OperationCancelledError&) {
        throw;
    } catch (const std::exception&) {
        Log::Exception(std::current_exception(), "The player could not be teleported");
        _isStuck = true;
    }
}

Task<> TeleportPlayerStage::TeleportPlayer() {
    UnitVehicleUtility::TryLeaveVehicle(Player());
    Player()->CombatManager()->InterruptAll();
    Player()->Body()->MoveAnimatorToBody();
    IUnitAnimator* animator = Player()->Animator();
    animator->ResetAllTriggers();
    co_await NextFrame{};
    if (animator->Ragdoll()->IsRagdolled()) animator->Ragdoll()->Reset();
    co_await UnitUtils::TeleportToAsync(Player(), _point->Position(), _point->Rotation());
    _playerTransformFollower.LookAtPlayerForward();
    for (int parameter : {UnitAnimatorUtility::InputMagnitudeHash, UnitAnimatorUtility::RotationMagnitudeHash,
                          UnitAnimatorUtility::MoveSideHash, UnitAnimatorUtility::MoveForwardHash}) {
        animator->SetAnimatorFloat(parameter, 0);
    }
    UncoverScreen();
    co_await NextFrame{};
}

Task<> TeleportPlayerStage::TeleportVehicle() {
    UncoverScreen();
    co_await UnitUtils::TeleportToAsync(Player(), _point->Position(), _point->Rotation());
    _playerTransformFollower.LookAtPlayerForward();
}

}  // namespace game
