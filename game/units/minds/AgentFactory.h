#pragma once
#include <map>
#include <memory>
#include <span>
#include <typeindex>
#include <vector>

#include "engine/base/Owned.h"
#include "engine/container/Implements.h"
#include "game/units/minds/configurations/BaseActionConfig.h"

namespace engine {
class IObjectResolver;
}

namespace game {

class AgentRuntimeDataProvider;
class BaseGoal;
struct BaseGoalConfig;
class IAgentMemory;
class UnitAgent;
struct UnitAgentConfig;

/// Makes actions, and keeps returned ones for reuse by somebody who needs the same kind.
class AgentActionFactory final : public Implements<> {
public:
    AgentActionFactory(IObjectResolver* objectResolver, IUnitAreaRepository* unitAreaRepository,
                       INpcAttackersRepository* npcAttackersRepository, INpcProvider* npcProvider,
                       IShelterProvider* shelterProvider, IPassengerControlModule* passengerControlModule);
    std::shared_ptr<IAction> Build(const BaseActionConfig& config);
    void Return(std::shared_ptr<IAction> action);

private:
    IObjectResolver* _objectResolver;
    AgentActionServices _services;
    std::map<std::type_index, std::vector<std::shared_ptr<IAction>>> _pool;  // by their configuration's type
};

/// Makes an agent's goals. Their configuration decides what they are and when they apply.
class AgentGoalFactory final : public Implements<> {
public:
    std::shared_ptr<BaseGoal> Build(const BaseGoalConfig& config, IAgentMemory& memory) const;
};

/// Makes an NPC's mind for a behaviour, or switches it to another one.
class AgentFactory final : public Implements<> {
public:
    AgentFactory(AgentGoalFactory* goalFactory, AgentActionFactory* actionFactory)
        : _goalFactory(goalFactory), _actionFactory(actionFactory) {}
    Owned<UnitAgent> Build(const UnitAgentConfig& config, AgentRuntimeDataProvider* dataProvider);
    void Update(UnitAgent& agent, const UnitAgentConfig& config);
    void Prewarm(std::span<const UnitAgentConfig* const> configs);  // makes the actions for one agent of each

private:
    std::vector<std::shared_ptr<BaseGoal>> BuildGoals(const UnitAgentConfig& config, IAgentMemory& memory);
    std::vector<std::shared_ptr<IAction>> BuildActions(const UnitAgentConfig& config,
                                                       AgentRuntimeDataProvider* dataProvider);

    AgentGoalFactory* _goalFactory;
    AgentActionFactory* _actionFactory;
};

}  // namespace game
