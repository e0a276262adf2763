#pragma once
#include <memory>
#include <vector>

#include "engine/base/Owned.h"

namespace game {
using namespace engine;

class AgentBuilder;
class AgentRuntimeDataProvider;
class BaseGoal;
class IAction;
class IAgentMemory;
class UnitAgent;

struct RecycleAgentBuilder {
    void operator()(AgentBuilder* builder) const;
};
using PooledAgentBuilder = std::unique_ptr<AgentBuilder, RecycleAgentBuilder>;

/// Assembles an NPC's mind from its parts. People come and go all the time, so builders are reused.
class AgentBuilder {
public:
    using Goals = std::vector<std::shared_ptr<BaseGoal>>;
    using Actions = std::vector<std::shared_ptr<IAction>>;

    static PooledAgentBuilder Instantiate();
    static void Warmup(int count);  // replaces all unused builders with new ones
    static int Pooled();

    AgentBuilder& SetMemory(std::unique_ptr<IAgentMemory> memory);
    AgentBuilder& SetGoals(Goals goals);
    AgentBuilder& SetActions(Actions actions);
    AgentBuilder& SetDataProvider(AgentRuntimeDataProvider* dataProvider);
    Owned<UnitAgent> Build();  // takes everything passed to this builder

private:
    friend struct RecycleAgentBuilder;
    AgentBuilder();
    ~AgentBuilder();

    std::unique_ptr<IAgentMemory> _memory;
    Goals _goals;
    Actions _actions;
    AgentRuntimeDataProvider* _dataProvider = nullptr;
};

}  // namespace game
