#include "game/activities/missions/stages/TeleportPlayerStage.h"

#include "engine/base/Log.h"
#include "engine/loop/Waits.h"
#include "game/camera/IPlayerTransformFollower.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/loading/LoadingPopupViewModel.h"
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

void TeleportPlayerStage::OnEnter() {
    _fadePopupViewModel = WindowProvider->GetPopup<FadePopupViewModel>();
    _fadePopupViewModel->Show().Execute({this, [this] { TeleportAsync().Forget(); }});
}

/// If he dies while the screen darkens, nobody else would uncover it.
void TeleportPlayerStage::OnExit(MissionStageProgressResponse response) {
    if (response != MissionStageProgressResponse::Success) _fadePopupViewModel->Hide().Execute(nullptr);
}

Task<> TeleportPlayerStage::TeleportAsync() {
    try {
        if (Player()->State()->InVehicle() && Config.CanTeleportVehicle) {
            co_await TeleportVehicle();
        } else {
            co_await TeleportPlayer();
        }
        _isStageComplete = true;
    } catch (const OperationCancelledError&) {
        throw;
    } catch (const std::exception&) {  // the screen mustn't stay black
        Log::Exception(std::current_exception(), "The player could not be teleported");
        _fadePopupViewModel->Hide().Execute(nullptr);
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
    _fadePopupViewModel->Hide().Execute(nullptr);
    co_await NextFrame{};
}

Task<> TeleportPlayerStage::TeleportVehicle() {
    _fadePopupViewModel->Hide().Execute(nullptr);
    co_await UnitUtils::TeleportToAsync(Player(), _point->Position(), _point->Rotation());
    _playerTransformFollower.LookAtPlayerForward();
}

}  // namespace game
