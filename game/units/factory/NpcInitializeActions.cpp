/*
 * Carries out the steps that a blueprint runs on a new NPC, each by changing the unit through its
 * own components. The actions keep nothing about the unit, so one object can be applied to several
 * NPCs. Order matters where two steps touch the same thing: if one enables the AI and another
 * disables it, the later one wins.
 */
#include "game/units/factory/NpcInitializeActions.h"

#include "engine/base/Errors.h"
#include "engine/scene/SceneObject.h"
#include "game/common/MissionPoints.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/factory/UnitBlueprintConfig.h"
#include "game/units/interactions/IInteractableObject.h"
#include "game/units/interactions/IInteractionAction.h"
#include "game/units/interactions/IInteractionTrigger.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcLocalBlackboard.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/state/IUnitState.h"

namespace game {

void AddAttributesNpcInitializeAction::InvokeInitialize(IUnit* unit) {
    unit->State()->Attributes()->TryApply(_attributes);
}

void DisableNpcInitializeAction::InvokeInitialize(IUnit* unit) {
    unit->SetIsActive(true);
    unit->NpcController()->SetEnableAI(false);
}

void EnableNpcInitializeAction::InvokeInitialize(IUnit* unit) {
    // A unit without an animator or a ragdoll has nothing to reset and is simply switched on.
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

// Blueprint actions run after the factory has applied its NPC health multiplier, so this value
// isn't scaled: 500 stays 500 even with a multiplier of 2.
void SetHealthNpcInitializeAction::InvokeInitialize(IUnit* unit) { unit->State()->InitHealthLimit(_health); }

// Copies the path and type, so the config isn't needed afterwards. With nullptr the values of an
// earlier call stay, but are ignored.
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
    // Ids become positions only now, when the NPC is made, and keep the order of the path.
    for (const MissionPointId& id : _patrolPath) places.push_back(_missionPointProvider->Get(id).Position());
    unit->NpcController()->LocalBlackboard()->ControlArea.SetPatrolPoints(std::move(places), _patrolType);
}

void SetupInteractionsNpcInitializeAction::InvokeInitialize(IUnit* unit) {
    IInteractableObject* interactable = unit->Interactable();
    // The trigger and the actions are built anew for each NPC, as they are tied to its
    // interactable object.
    std::shared_ptr<IInteractionTrigger> trigger = _triggerFactory->Build(*_triggerConfig, interactable);
    std::vector<std::shared_ptr<IInteractionAction>> actions;
    for (const IInteractionActionConfig* config : _actionConfigSet) {
        actions.push_back(_actionFactory->Build(*config, interactable));
    }
    interactable->InitializeActions(std::move(trigger), std::move(actions));
}

}  // namespace game
