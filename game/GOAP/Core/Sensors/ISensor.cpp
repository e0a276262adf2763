#include "game/GOAP/Core/Sensors/ISensor.h"

#include "game/GOAP/Core/Agent/IAgent.h"

namespace game {

void BaseGlobalSensor::ApplyData(IAgentMemory& memory) { memory.GetWorldState().AddFromState(*_cachedState); }

}  // namespace game
