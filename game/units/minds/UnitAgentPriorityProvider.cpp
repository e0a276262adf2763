#include "game/units/minds/UnitAgentPriorityProvider.h"

#include "engine/scene/SceneObject.h"
#include "game/units/minds/planner/GoalPlannerManagerSettings.h"
#include "game/units/npc/NpcController.h"

namespace game {

DESCRIBE_DERIVED(UnitAgentPriorityProvider, UnitComponent, Settings)

void UnitAgentPriorityProvider::SetSimplificationLevel(int level) {
    _simplificationLevel = level;
    UpdatePriority();
}

void UnitAgentPriorityProvider::UpdatePriority() {
    _priority = Settings->GetPriority(Object().Get<NpcController>()->Role(), _simplificationLevel);
}

}  // namespace game
