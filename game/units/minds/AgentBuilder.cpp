#include "game/units/minds/AgentBuilder.h"

#include "game/units/minds/UnitAgent.h"

namespace game {
namespace {

std::vector<AgentBuilder*>& Pool() {
    static auto* pool = new std::vector<AgentBuilder*>;  // outlives everything that returns builders to it
    return *pool;
}

}  // namespace

AgentBuilder::AgentBuilder() = default;
AgentBuilder::~AgentBuilder() = default;

void AgentBuilder::Warmup(int count) {
    for (AgentBuilder* builder : Pool()) delete builder;
    Pool().clear();
    for (int i = 0; i < count; ++i) Pool().push_back(new AgentBuilder);
}
int AgentBuilder::Pooled() { return static_cast<int>(Pool().size()); }

PooledAgentBuilder AgentBuilder::Instantiate() {
    if (Pool().empty()) return PooledAgentBuilder(new AgentBuilder);
    PooledAgentBuilder builder(Pool().back());
    Pool().pop_back();
    return builder;
}
void RecycleAgentBuilder::operator()(AgentBuilder* builder) const {
    builder->_memory = nullptr;
    builder->_goals.clear();
    builder->_actions.clear();
    builder->_dataProvider = nullptr;
    Pool().push_back(builder);
}

AgentBuilder& AgentBuilder::SetMemory(std::unique_ptr<IAgentMemory> memory) {
    _memory = std::move(memory);
    return *this;
}
AgentBuilder& AgentBuilder::SetGoals(Goals goals) {
    _goals = std::move(goals);
    return *this;
}
AgentBuilder& AgentBuilder::SetActions(Actions actions) {
    _actions = std::move(actions);
    return *this;
}
AgentBuilder& AgentBuilder::SetDataProvider(AgentRuntimeDataProvider* dataProvider) {
    _dataProvider = dataProvider;
    return *this;
}

Owned<UnitAgent> AgentBuilder::Build() {
    auto agent = MakeOwned<UnitAgent>(_dataProvider, std::move(_memory));
    agent->AddGoals(std::move(_goals));
    agent->AddActions(std::move(_actions));
    return agent;
}

}  // namespace game
