#include "game/Units/Factory/NpcInitializeActions.h"

#include "engine/base/Errors.h"
#include "engine/scene/SceneObject.h"
#include "game/Features/InteractableObjects/IInteractableObject.h"
#include "game/Features/InteractableObjects/IInteractionAction.h"
#include "game/Features/InteractableObjects/IInteractionTrigger.h"
#include "game/GameServices/Mission/Configurations/MissionPoints.h"
#include "game/GameServices/Mission/Configurations/UnitBlueprintConfig.h"
#include "game/Units/CoreUnit/Animator/IUnitAnimator.h"
#include "game/Units/CoreUnit/Attributes/IUnitAttributesState.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/Ragdolls/IRagdoll.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/CoreUnit/UnitUtils.h"
#include "game/Units/NPC/NpcController.h"
#include "game/Units/NPC/NpcLocalBlackboard.h"

namespace game {

void AddAttributesNpcInitializeAction::InvokeInitialize(IUnit* unit) {
    unit->State()->Attributes()->TryApply(_attributes);
}

void DisableNpcInitializeAction::InvokeInitialize(IUnit* unit) {
    unit->SetIsActive(true);
    unit->NpcController()->SetEnableAI(false);
}

void EnableNpcInitializeAction::InvokeInitialize(IUnit* unit) {
    if (_resetRagdoll && unit->HasAnimator() && unit->Animator()->Ragdoll() != nullptr) {
        unit->Animator()->Ragdoll()->Reset();
    }
    unit->SetIsActive(true);
    unit->NpcController()->SetEnableAI(true);
}

void SetActiveNpcInitializeAction::InvokeInitialize(IUnit* unit) {
    unit->Body()->Transform()->Object().SetActive(_isActive);
    UnitUtils::RestoreAnimationStyle(unit);
}

void SetHealthNpcInitializeAction::InvokeInitialize(IUnit* unit) { unit->State()->InitHealthLimit(_health); }

SetPatrolPointsNpcInitializeAction& SetPatrolPointsNpcInitializeAction::SetAiConfig(const NpcAiConfig* config) {
    _hasPoints = config != nullptr;
    if (_hasPoints) {
        _patrolPath = config->patrolPath;
        _patrolType = config->patrolType;
    }
    return *this;
}

void SetPatrolPointsNpcInitializeAction::InvokeInitialize(IUnit* unit) {
    if (!_hasPoints) return;
    std::vector<Vector3> places;
    for (const MissionPointId& id : _patrolPath) places.push_back(_missionPointProvider->Get(id).Position());
    unit->NpcController()->LocalBlackboard()->ControlArea.SetPatrolPoints(std::move(places), _patrolType);
}

void SetupInteractionsNpcInitializeAction::InvokeInitialize(IUnit* unit) {
    IInteractableObject* interactable = unit->Interactable();
    std::shared_ptr<IInteractionTrigger> trigger = _triggerFactory->Build(*_triggerConfig, interactable);
    std::vector<std::shared_ptr<IInteractionAction>> actions;
    for (const IInteractionActionConfig* config : _actionConfigSet) {
        actions.push_back(_actionFactory->Build(*config, interactable));
    }
    interactable->InitializeActions(std::move(trigger), std::move(actions));
}

}  // namespace game
