#pragma once
#include "game/GOAP/Core/Actions/BaseAction.h"
#include "game/Units/AI/Actions/InstantAction.h"
#include "game/Units/AI/Configurations/BaseActionConfig.h"

namespace game {

// From where to shoot. The place that is chosen has to be reached first.

/// From here: it sees its enemy.
struct PrepareToShootInPlaceActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;
    DESCRIBED(PrepareToShootInPlaceActionConfig)
};
class PrepareToShootInPlaceAction final : public BaseAction<PrepareToShootInPlaceActionConfig, InstantAction> {};

struct TakeShootingPositionActionConfig : BaseActionConfig {
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    Vector2 shootRange{10, 20};  // metres from the enemy: near or far, whichever is closer

    DESCRIBED(TakeShootingPositionActionConfig)
};
class TakeShootingPositionAction final : public BaseAction<TakeShootingPositionActionConfig, InstantAction> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;
    const WorldState& GetPreconditions(const ActionStackData& stackData) override;
    const WorldState& GetEffects(const ActionStackData& stackData) override;
    float GetCost(const ActionStackData& stackData) override;
};

}  // namespace game
