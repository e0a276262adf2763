#include "game/units/minds/actions/NpcAction.h"

#include "game/planner/AgentRuntimeDataProvider.h"
#include "game/planner/IAgent.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcLocalBlackboard.h"
#include "game/units/shooting/IWeaponController.h"

namespace game {

NpcController& NpcAction::Self() const { return *DataProvider->Get<NpcController>("enemyController"); }
NpcLocalBlackboard& NpcAction::Blackboard() const { return *DataProvider->Get<NpcLocalBlackboard>("enemyBlackboard"); }
IWeaponController* NpcAction::Weapons() const { return DataProvider->Get<IWeaponController>("enemyWeaponController"); }
WorldState& NpcAction::Known() const { return Agent->Memory().GetWorldState(); }

}  // namespace game
