#include "game/activities/conversations/DialogueActions.h"

#include <array>

#include "engine/base/Geometry.h"
#include "engine/container/ObjectResolver.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/controls/InputPopupViewModel.h"
#include "game/ui/health/HealthBarSetPopupViewModel.h"
#include "game/ui/indicators/IndicatorsPopupViewModel.h"
#include "game/ui/messages/CombatMessagesViewModel.h"
#include "game/ui/popups/DeliveryProgressViewModel.h"
#include "game/ui/popups/interactions/InteractionPopupViewModels.h"
#include "game/ui/popups/tutorial/TutorialPopupViewModel.h"
#include "game/ui/screens/battle/BattleScreenViewModel.h"
#include "game/ui/screens/conversation/ConversationScreenViewModel.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

template <class... T> std::vector<IWindowViewModelBase*> PopupsOf(IWindowProvider& windows) {
    return {windows.GetPopup<T>(true)...};
}

/// Turns towards a place without tilting. Ends one frame short of it.
Task<> Turn(Ref<Transform> who, Vector3 towards, float duration, CancellationToken token) {
    const Vector3 direction = ProjectOnPlane(towards - who->Position(), {0, 1, 0});
    if (Length(direction) == 0) co_return;
    const Quaternion start = who->Rotation(), goal = LookRotation(direction);
    for (float elapsed = 0; elapsed < duration && who != nullptr; elapsed += Clock::Delta()) {
        who->SetRotation(NormalizedLerp(start, goal, elapsed / duration));
        co_await NextFrame{token};
    }
}

}  // namespace

void DialogueAction::OnInitialize(IObjectResolver& container) {
    _playerProvider = container.Resolve<IPlayerProvider>();
}
IUnit* DialogueAction::Player() const { return _playerProvider->Player(); }

void SetActiveUi::OnInitialize(IObjectResolver& container) {
    DialogueAction::OnInitialize(container);
    auto& windows = *container.Resolve<IWindowProvider>();
    _screens = PopupsOf<CombatMessagesViewModel, DialoguePopupViewModel, InputPopupViewModel,
                        InteractionsPopupViewModel, HealthBarSetPopupViewModel, NumericHealthBarSetPopupViewModel,
                        TutorialPopupViewModel, IndicatorsPopupViewModel, DeliveryProgressViewModel>(windows);
    _screens.insert(_screens.begin(), windows.GetScreen<BattleScreenViewModel>());
}
Task<> SetActiveUi::InvokeAsync(CancellationToken token) {
    Player()->State()->SetDisableMovementInput(!ActivateUI);
    for (IWindowViewModelBase* screen : _screens) (ActivateUI ? screen->Show() : screen->Hide()).Execute(nullptr);
    if (!ActivateUI) Player()->Movement()->StopMove();
    co_await NextFrame{token};
}

void ShowConversationAction::OnInitialize(IObjectResolver& container) {
    _conversationService = container.Resolve<IConversationService>();
}
Task<> ShowConversationAction::InvokeAsync(CancellationToken) {
    const bool hasAccepted = !HasAcceptedMissionConversationId.IsMissing();
    co_await _conversationService->ShowConversation(hasAccepted ? HasAcceptedMissionConversationId
                                                                : BaseConversationId);
}

void TeleportPlayerToTargetAction::InitializeUnit(IUnit* unit) { targetObject = unit->Body()->Transform(); }
Task<> TeleportPlayerToTargetAction::InvokeAsync(CancellationToken token) {
    using U = UnitAttributesUtility;
    static const std::array s_attributesToRemove{U::OnPillar,    U::InAir,        U::Crouch,
                                                 U::FloatInAir,  U::MovingToWall, U::Climbing,
                                                 U::WallRunning, U::Falling,      U::Evading};
    IUnit* player = Player();
    player->State()->SetDisableMovementInput(false);
    player->State()->Attributes()->TryRemove(s_attributesToRemove);
    player->CombatManager()->InterruptAll();
    player->Movement()->StopMove();
    player->Body()->Transform()->SetPosition(targetObject->Position() + targetObject->Forward() * distanceToObject);
    co_await NextFrame{token};
}

void TurnInfluencerToTargetAction::InitializeUnit(IUnit* unit) { targetObject = unit->Body()->Transform(); }
Task<> TurnInfluencerToTargetAction::InvokeAsync(CancellationToken token) {
    Player()->State()->Attributes()->TryRemove(UnitAttributesUtility::Crouch);
    co_await Turn(Player()->Body()->Transform(), targetObject->Position(), duration, token);
}

void TurnToInfluencerAction::InitializeUnit(IUnit* unit) { rotatedObject = unit->Body()->Transform(); }
Task<> TurnToInfluencerAction::InvokeAsync(CancellationToken token) {
    co_await Turn(rotatedObject, Player()->Body()->Position(), duration, token);
}

void SetCameraToDialogueAction::InitializeUnit(IUnit* unit) { interactableObjectAnchor = unit->Body()->Transform(); }
Vector3 SetCameraToDialogueAction::DirectionToInteractableObject(Vector3 bodyPosition) const {
    return ProjectOnPlane(interactableObjectAnchor->Position() - bodyPosition, {0, 1, 0});
}
Quaternion SetCameraToDialogueAction::OffsetRotation(Vector3 bodyPosition) const {
    return LookRotation(DirectionToInteractableObject(bodyPosition)) * AngleAxis(rotationOffset, {0, 1, 0});
}
Vector3 SetCameraToDialogueAction::CameraPosition(Vector3 bodyPosition) const {
    return MiddleAnchor(bodyPosition, interactableObjectAnchor->Position()) +
           OffsetRotation(bodyPosition) * cameraOffset;
}
Vector3 SetCameraToDialogueAction::CameraTargetPosition(Vector3 bodyPosition) const {
    return MiddleAnchor(bodyPosition, interactableObjectAnchor->Position()) +
           OffsetRotation(bodyPosition) * lookAtOffset;
}

}  // namespace game
