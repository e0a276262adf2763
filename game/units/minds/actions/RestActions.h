#pragma once
#include "engine/base/Ref.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/minds/actions/AtPlace.h"
#include "game/units/minds/actions/InstantAction.h"
#include "game/units/minds/configurations/BaseActionConfig.h"

namespace game {

class DestroyableProps;
class IUnit;
class IVehicleSeatPlace;

struct StandstillRestActionConfig : BaseActionConfig {
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    Vector2 restDurationRange{4, 10};           // s, minimum and maximum
    Vector2 tirednessRestoreRange{0.4f, 0.8f};  // over a whole rest

    DESCRIBED(StandstillRestActionConfig)
};
class StandstillRestAction final : public BaseAction<StandstillRestActionConfig, NpcAction> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;
    bool IsPushedOntoStreet();

    float _completeWaitTime = 0;  // game time
    float _restoreDuration = 0;   // s
    Vector3 _place{0};
};

struct CompleteRestActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    Vector2 tirednessRangeCondition{0.4f, 0.9f};  // picks a value in this range; when this tired, it wants to rest

    DESCRIBED(CompleteRestActionConfig)
};
/// The NPC rests for a while.
class CompleteRestAction final : public BaseAction<CompleteRestActionConfig, InstantAction> {
public:
    void SetConfig(const IActionConfig& config) override;
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    bool IsInStreet();

    float _minTirednessToStartRest = 0;
    Vector3 _place{0};  // for which it last looked
    bool _isInStreet = false;
};

struct LookAroundActionConfig : BaseActionConfig {
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    AnimatorTriggerInfo lookAnimation;

    DESCRIBED(LookAroundActionConfig)
};
class LookAroundAction final : public BaseAction<LookAroundActionConfig, NpcAction> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;

    float _endTime = 0;  // game time
};

struct LeaveVehicleActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    float maxSpeedToLeaveVehicle = 10;  // km/h
    bool staysWithLeader = false;       // in the car, whatever happens around it

    DESCRIBED(LeaveVehicleActionConfig)
};
/// The NPC gets out once the car is slow enough.
class LeaveVehicleAction final : public BaseAction<LeaveVehicleActionConfig, NpcAction> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;

    bool _hasTried = false;
};

struct ClearRoadActionConfig : BaseActionConfig {
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    AnimatorTriggerInfo animation;

    DESCRIBED(ClearRoadActionConfig)
};
/// After a hunt, an officer takes one more barrier or cone off the road.
class ClearRoadAction final : public BaseAction<ClearRoadActionConfig, AtPlace<NpcAction>> {
public:
    /// The nearest one left for him; nullptr: the road is clear.
    static DestroyableProps* NextBarrier(const IUnit& officer);
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;

    Ref<DestroyableProps> _barrier;
    float _takeTime = 0, _endTime = 0;  // game times
};

struct ReturnToVehicleActionConfig : BaseActionConfig {
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    float farthest = 50;       // m
    float waitForPartner = 9;  // s

    DESCRIBED(ReturnToVehicleActionConfig)
};
/// The NPC gets back into the car it had left for a while, and waits for its partner there.
class ReturnToVehicleAction final : public BaseAction<ReturnToVehicleActionConfig, AtPlace<NpcAction>> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;
    bool CanReturn() const;
    const IUnit* PartnerOnFoot() const;  // the one returning to the same car; nullptr: nobody
    bool IsSecond() const;
    const IVehicleSeatPlace& Seat() const;  // the seat whose door it goes to
    bool WaitsForPartner() const;

    float _waitsUntil = 0;  // game time
};

}  // namespace game
