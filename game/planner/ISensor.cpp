/*
 * Passes a global sensor's latest measurement on to one agent's memory.
 */
#include "game/planner/ISensor.h"

#include "game/planner/IAgent.h"

namespace game {

void BaseGlobalSensor::ApplyData(IAgentMemory& memory) { memory.GetWorldState().AddFromState(*_cachedState); }

}  // namespace game
