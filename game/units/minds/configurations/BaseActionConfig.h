#pragma once
#include <memory>

#include "engine/base/Type.h"
#include "game/planner/IAction.h"

namespace game {
using namespace engine;

class IGridCellProvider;
class INpcAttackersRepository;
class INpcProvider;
class IPassengerControlModule;
class IShelterProvider;
class IUnitAreaRepository;

/// What actions work with, beside their agent.
struct AgentActionServices {
    IUnitAreaRepository* UnitAreas = nullptr;
    INpcAttackersRepository* Attackers = nullptr;
    INpcProvider* Npcs = nullptr;
    IShelterProvider* Shelters = nullptr;
    IPassengerControlModule* Passengers = nullptr;
    IGridCellProvider* GridCells = nullptr;  // may be absent
};

/// What an NPC can do: an authored asset, one class for each kind of action.
struct BaseActionConfig : IActionConfig {
    std::string Name() const override;  // the asset's
    float Cost() const override { return baseCost; }
    PooledState Settings() const override { return WorldState::Instantiate(); }
    PooledState Preconditions() const override { return WorldState::Instantiate(); }
    PooledState Effects() const override { return WorldState::Instantiate(); }
    /// The action of this kind, not configured yet.
    virtual std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const = 0;

    float baseCost = 0;

    DESCRIBED(BaseActionConfig)
};

}  // namespace game
