#pragma once
#include <optional>
#include <vector>

#include "game/units/minds/actions/NpcAction.h"
#include "game/units/minds/configurations/BaseActionConfig.h"

namespace game {

struct RunFromCrimeActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    std::vector<int> panicIdSet{0, 1, 2};  // poses; one is picked at random
    Vector2 runDelay{0.1f, 1};             // s, minimum and maximum
    Vector2 panicDuration{2, 5};           // s, minimum and maximum
    Vector2 crimeLevelForPanic{1, 2};      // severity

    DESCRIBED(RunFromCrimeActionConfig)
};
/// Hesitates, panics if it is bad enough, and runs far away.
class RunFromCrimeAction final : public BaseAction<RunFromCrimeActionConfig, NpcAction> {
public:
    explicit RunFromCrimeAction(IGridCellProvider* gridCellProvider) : _gridCellProvider(gridCellProvider) {}
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;
    std::optional<Vector3> GetTargetPosition(Vector3 crimePosition) const;
    std::optional<Vector3> FindFarAwayCell(Vector3 position, Vector3 direction) const;

    IGridCellProvider* _gridCellProvider;             // may be absent
    std::optional<Vector3> _farFromCrimePoint;        // none: nowhere to go
    Vector3 _crimePosition{0};                        // of the crime itself
    float _runStartTime = 0, _panicCompleteTime = 0;  // game time
    bool _isInPanic = false;
};

struct LookIntoCrimeActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    float nearest = 5;           // m from it; anyone closer only turns towards it
    Vector2 lookDuration{3, 5};  // s, minimum and maximum

    DESCRIBED(LookIntoCrimeActionConfig)
};
/// Somebody who isn't afraid, and has nobody to fight, runs to the place and looks.
class LookIntoCrimeAction final : public BaseAction<LookIntoCrimeActionConfig, NpcAction> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;

    float _leftToLook = 0, _givesUpAt = 0;  // s; game time
};

struct RunAsideActionConfig : BaseActionConfig {
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    DESCRIBED(RunAsideActionConfig)
};
/// Runs out of a car's way, until it has passed.
class RunAsideAction final : public BaseAction<RunAsideActionConfig, NpcAction> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;

    Vector2 _way{0};
};

struct HandsUpActionConfig : BaseActionConfig {
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    DESCRIBED(HandsUpActionConfig)
};
/// Stands with his hands up until the robbers have somebody else to deal with.
class HandsUpAction final : public BaseAction<HandsUpActionConfig, NpcAction> {
public:
    explicit HandsUpAction(INpcProvider* npcs) : _npcs(npcs) {}
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;
    bool IsHeldUp() const;

    INpcProvider* _npcs;
};

struct InactiveByShockActionConfig : BaseActionConfig {
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    std::vector<int> shockId;     // poses; one is picked at random
    Vector2 shockDuration{1, 3};  // s, minimum and maximum

    DESCRIBED(InactiveByShockActionConfig)
};
/// The NPC just stands there, unable to do anything.
class InactiveByShockAction final : public BaseAction<InactiveByShockActionConfig, NpcAction> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;

    float _completeWaitTime = 0;  // game time
};

}  // namespace game
