#pragma once
#include <optional>

#include "game/planner/BaseAction.h"
#include "game/units/minds/actions/AtPlace.h"
#include "game/units/minds/actions/InstantAction.h"
#include "game/units/minds/configurations/BaseActionConfig.h"

namespace game {

// Choosing a place to shoot from, which must then be reached first.

/// Prepares to shoot from the current place, as the NPC can see its enemy.
struct PrepareToShootInPlaceActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;
    DESCRIBED(PrepareToShootInPlaceActionConfig)
};
class PrepareToShootInPlaceAction final : public BaseAction<PrepareToShootInPlaceActionConfig, InstantAction> {};

struct TakeShootingPositionActionConfig : BaseActionConfig {
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    Vector2 shootRange{10, 20};  // minimum and maximum distance from the enemy, metres: uses whichever is closer

    DESCRIBED(TakeShootingPositionActionConfig)
};
class TakeShootingPositionAction final : public BaseAction<TakeShootingPositionActionConfig, AtPlace<InstantAction>> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;
    const WorldState& GetEffects(const ActionStackData& stackData) override;
    float GetCost(const ActionStackData& stackData) override;
};

/// Prepares to shoot in the open. Needs a loaded weapon.
struct PrepareToUncoveredShootingActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;
    DESCRIBED(PrepareToUncoveredShootingActionConfig)
};
class PrepareToUncoveredShootingAction final
    : public BaseAction<PrepareToUncoveredShootingActionConfig, InstantAction> {};

struct TakeUncoveredShootPositionActionConfig : BaseActionConfig {
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    float minMoveMagnitude = 0.5f;  // m; anything closer counts as here

    DESCRIBED(TakeUncoveredShootPositionActionConfig)
};
/// Goes to the place found by its sensor. The place is reserved while the plan lasts; if it stops being suitable on the
/// way, the plan is dropped.
class TakeUncoveredShootPositionAction final
    : public BaseAction<TakeUncoveredShootPositionActionConfig, InstantAction> {
public:
    explicit TakeUncoveredShootPositionAction(IUnitAreaRepository* unitAreaRepository)
        : _unitAreaRepository(unitAreaRepository) {}
    bool IsAvailable() const override;
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;
    const WorldState& GetPreconditions(const ActionStackData& stackData) override;
    const WorldState& GetEffects(const ActionStackData& stackData) override;
    float GetCost(const ActionStackData& stackData) override;
    void EnterPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) override;
    void ExitPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) override;
    void InterruptPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) override {
        ExitPlan(agent, settings, dataProvider);
    }

private:
    IUnitAreaRepository* _unitAreaRepository;
    std::optional<Vector3> _reserved;
};

}  // namespace game
