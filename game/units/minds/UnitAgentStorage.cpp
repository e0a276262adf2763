#include "game/units/minds/UnitAgentStorage.h"

#include <algorithm>

#include "game/common/Binding.h"
#include "game/planner/IAgent.h"
#include "game/planner/ISensor.h"

namespace game {

BINDING(UnitAgentStorage) { builder.BindInterfacesAndSelfTo<UnitAgentStorage>(); }
BINDING(UnitAgentsGlobalMemoryBuilder) { builder.BindInterfacesTo<UnitAgentsGlobalMemoryBuilder>(); }

void UnitAgentStorage::Add(IAgent* agent, bool activateImmediate) {
    agent->SetActive(activateImmediate);
    _agentSet.push_back(agent);
}
void UnitAgentStorage::Remove(IAgent* agent) {
    agent->SetActive(false);
    const auto found = std::find(_agentSet.begin(), _agentSet.end(), agent);
    if (found != _agentSet.end()) _agentSet.erase(found);
}

void UnitAgentsGlobalMemoryBuilder::Tick() {
    for (IGlobalSensor* sensor : _globalSensors) {
        sensor->UpdateSensor();
        for (IAgent* agent : _agentStorage->AgentSet()) sensor->ApplyData(agent->Memory());
    }
}

}  // namespace game
