#pragma once
#include <span>
#include <vector>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"

namespace game {
using namespace engine;

class IAgent;
class IGlobalSensor;

/// All agents in play.
class UnitAgentStorage final : public Implements<> {
public:
    UnitAgentStorage() { _agentSet.reserve(30); }
    std::span<IAgent* const> AgentSet() const { return _agentSet; }
    void Add(IAgent* agent, bool activateImmediate);
    void Remove(IAgent* agent);  // and switches it off

private:
    std::vector<IAgent*> _agentSet;
};

/// Knowledge shared by all agents, updated once per frame.
class UnitAgentsGlobalMemoryBuilder final : public Implements<ITickable> {
public:
    explicit UnitAgentsGlobalMemoryBuilder(UnitAgentStorage* agentStorage) : _agentStorage(agentStorage) {}
    void AddGlobalSensor(IGlobalSensor* sensor) { _globalSensors.push_back(sensor); }
    void Tick() override;

private:
    UnitAgentStorage* _agentStorage;
    std::vector<IGlobalSensor*> _globalSensors;
};

}  // namespace game
