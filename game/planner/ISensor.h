#pragma once
#include "game/planner/state/WorldState.h"

namespace game {

class IAgent;
class IAgentMemory;

class ISensor {
public:
    virtual ~ISensor() = default;
    virtual void UpdateSensor() = 0;
    virtual void Reset() = 0;
};

/// Writes what one agent perceives into its memory.
class ILocalSensor : public ISensor {
public:
    virtual void Init(IAgentMemory* memory, IAgent* agent) = 0;
};

/// Measures once for all agents.
class IGlobalSensor : public ISensor {
public:
    virtual void ApplyData(IAgentMemory& memory) = 0;
};
class BaseGlobalSensor : public IGlobalSensor {
public:
    void ApplyData(IAgentMemory& memory) final;
    void Reset() override {}

protected:
    PooledState _cachedState = WorldState::Instantiate();  // the latest measurement
};

}  // namespace game
