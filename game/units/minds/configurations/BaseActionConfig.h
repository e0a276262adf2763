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

/// Services for actions.
struct AgentActionServices {
    IUnitAreaRepository* UnitAreas = nullptr;
    INpcAttackersRepository* Attackers = nullptr;
    INpcProvider* Npcs = nullptr;
    IShelterProvider* Shelters = nullptr;
    IPassengerControlModule* Passengers = nullptr;
    IGridCellProvider* GridCells = nullptr;  // may be absent
};

/// Something an NPC can do: an authored asset. Each kind of action has its own class.
struct BaseActionConfig : IActionConfig {
    std::string Name() const override;  // the asset's
    float Cost() const override { return baseCost; }
    PooledState Settings() const override { return WorldState::Instantiate(); }
    PooledState Preconditions() const override { return WorldState::Instantiate(); }
    PooledState Effects() const override { return WorldState::Instantiate(); }
    /// A new action of this kind, not configured yet.
    virtual std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const = 0;

    float baseCost = 0;

    DESCRIBED(BaseActionConfig)
};

}  // namespace game
