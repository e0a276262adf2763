#include "game/Units/NPC/NpcController.h"

#include "engine/scene/SceneObject.h"
#include "game/Units/NPC/INpcProvider.h"
#include "game/Units/NPC/NpcLocalBlackboard.h"

namespace game {

DESCRIBE_DERIVED(NpcController, UnitComponent, localBlackboard)

NpcLocalBlackboard* NpcController::LocalBlackboard() const {
    return localBlackboard != nullptr ? localBlackboard.Get() : Object().Get<NpcLocalBlackboard>();
}

NpcRole NpcController::Role() const { return LocalBlackboard()->Role; }
void NpcController::ChangeRole(NpcRole role) { LocalBlackboard()->Role = role; }

void NpcController::TakingHit() {
    if (_unitsProvider != nullptr) _unitsProvider->AddTakingDamageNpc(this);
}

void NpcController::OnEnabled() {
    if (_unitsProvider != nullptr) _unitsProvider->Activate(this);
}

void NpcController::OnDisabled() {
    if (_unitsProvider != nullptr) _unitsProvider->Disable(this);
}

}  // namespace game
