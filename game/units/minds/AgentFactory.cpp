#include "game/units/minds/AgentFactory.h"

#include "engine/container/ObjectResolver.h"
#include "game/common/Binding.h"
#include "game/common/grid/ISceneGridService.h"
#include "game/units/minds/AgentBuilder.h"
#include "game/units/minds/UnitAgent.h"
#include "game/units/minds/configurations/BaseGoalConfig.h"
#include "game/units/minds/configurations/UnitAgentConfig.h"

namespace game {

BINDING(AgentActionFactory) { builder.BindInterfacesAndSelfTo<AgentActionFactory>(); }
BINDING(AgentGoalFactory) { builder.BindInterfacesAndSelfTo<AgentGoalFactory>(); }
BINDING(AgentFactory) { builder.BindInterfacesAndSelfTo<AgentFactory>(); }

AgentActionFactory::AgentActionFactory(IObjectResolver* objectResolver, IUnitAreaRepository* unitAreaRepository,
                                       INpcAttackersRepository* npcAttackersRepository, INpcProvider* npcProvider,
                                       IShelterProvider* shelterProvider,
                                       IPassengerControlModule* passengerControlModule)
    : _objectResolver(objectResolver),
      _services{unitAreaRepository, npcAttackersRepository, npcProvider, shelterProvider, passengerControlModule} {}

std::shared_ptr<IAction> AgentActionFactory::Build(const BaseActionConfig& config) {
    auto& pooled = _pool[typeid(config)];
    std::shared_ptr<IAction> action;
    if (pooled.empty()) {
        if (_services.GridCells == nullptr) {
            const auto cells = _objectResolver->ResolveAll<IGridCellProvider>();
            if (!cells.empty()) _services.GridCells = cells[0];
        }
        action = config.CreateAction(_services);
    } else {
        action = std::move(pooled.back());
        pooled.pop_back();
    }
    action->SetConfig(config);
    return action;
}

void AgentActionFactory::Return(std::shared_ptr<IAction> action) {
    action->Dispose();
    _pool[action->ConfigType()].push_back(std::move(action));
}

std::shared_ptr<BaseGoal> AgentGoalFactory::Build(const BaseGoalConfig& config, IAgentMemory& memory) const {
    return std::make_shared<BaseGoal>(config, memory);
}

std::vector<std::shared_ptr<BaseGoal>> AgentFactory::BuildGoals(const UnitAgentConfig& config, IAgentMemory& memory) {
    std::vector<std::shared_ptr<BaseGoal>> goals;
    for (const BaseGoalConfig* goal : config.goalSet) goals.push_back(_goalFactory->Build(*goal, memory));
    return goals;
}
std::vector<std::shared_ptr<IAction>> AgentFactory::BuildActions(const UnitAgentConfig& config,
                                                                 AgentRuntimeDataProvider* dataProvider) {
    std::vector<std::shared_ptr<IAction>> actions;
    for (const BaseActionConfig* action : config.actionSet) {
        actions.push_back(_actionFactory->Build(*action));
        if (dataProvider != nullptr) actions.back()->SetDataProvider(dataProvider);
    }
    return actions;
}

Owned<UnitAgent> AgentFactory::Build(const UnitAgentConfig& config, AgentRuntimeDataProvider* dataProvider) {
    auto memory = std::make_unique<UnitAgentMemory>();
    auto goals = BuildGoals(config, *memory);
    return AgentBuilder::Instantiate()
        ->SetMemory(std::move(memory))
        .SetGoals(std::move(goals))
        .SetActions(BuildActions(config, dataProvider))
        .SetDataProvider(dataProvider)
        .Build();
}

void AgentFactory::Update(UnitAgent& agent, const UnitAgentConfig& config) {
    agent.InterruptCurrentPlan();  // while it still owns its actions
    for (auto& action : agent.TakeActions()) _actionFactory->Return(std::move(action));
    agent.ChangeBehaviour(BuildGoals(config, agent.Memory()), BuildActions(config, agent.DataProvider()));
}

void AgentFactory::Prewarm(std::span<const UnitAgentConfig* const> configs) {
    std::vector<std::shared_ptr<IAction>> all;
    for (const UnitAgentConfig* config : configs) {
        for (auto& action : BuildActions(*config, nullptr)) all.push_back(std::move(action));
    }
    for (auto& action : all) _actionFactory->Return(std::move(action));
}

}  // namespace game
