#pragma once
#include <optional>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/loop/Routine.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/minds/actions/InstantAction.h"
#include "game/units/minds/configurations/BaseActionConfig.h"

namespace game {

class IUnit;
class IVehicle;
class IVehicleSeatPlace;

/// Chooses a leader, whom the NPC follows by staying near him.
struct SelectLeaderToFollowActionConfig : BaseActionConfig {
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    DESCRIBED(SelectLeaderToFollowActionConfig)
};
class SelectLeaderToFollowAction final : public BaseAction<SelectLeaderToFollowActionConfig, InstantAction> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;
    const WorldState& GetPreconditions(const ActionStackData& stackData) override;
};

/// Requires a gesture for somebody, picked from a set, to be played first.
class GestureAction : public InstantAction {
public:
    const WorldState& GetPreconditions(const ActionStackData& stackData) override;

protected:
    virtual const std::vector<AnimatorTriggerInfo>& Gestures() const = 0;
};

struct AttractLeaderActionConfig : BaseActionConfig {
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    float butterflyFollowTime = 10;  // s to reach him and play the gesture
    float farthest = 1000;           // m: nobody runs after a stranger farther away
    std::vector<AnimatorTriggerInfo> attractAnimationSet;

    DESCRIBED(AttractLeaderActionConfig)
};
/// Tries to get noticed by somebody whom it could follow.
class AttractLeaderAction final : public BaseAction<AttractLeaderActionConfig, GestureAction> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    const std::vector<AnimatorTriggerInfo>& Gestures() const override { return Config().attractAnimationSet; }
};

struct InteractWithLeaderActionConfig : BaseActionConfig {
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;
    const std::vector<AnimatorTriggerInfo>& InteractAnimationSet() const { return attractAnimationSet; }

    std::vector<AnimatorTriggerInfo> attractAnimationSet;

    DESCRIBED(InteractWithLeaderActionConfig)
};
class InteractWithLeaderAction final : public BaseAction<InteractWithLeaderActionConfig, GestureAction> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    const std::vector<AnimatorTriggerInfo>& Gestures() const override { return Config().InteractAnimationSet(); }
};

/// Approaches somebody who may be moving, and then does something. The target's position is updated with a short delay.
class ApproachAction : public NpcAction {
public:
    void RequestInterruption() override;
    void InterruptPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) override;

protected:
    void Begin(IUnit* target, float distanceToStop, float timeLimit);
    ActionProgressState OnRun() override;
    void OnFinish() override;
    void OnDispose() override { _job.Stop(); }
    Routine Job();
    virtual bool IsRun() const = 0;
    virtual bool StaysInVehicle() const { return false; }              // even if the target is on foot
    virtual Vector3 WayPoint(Vector3 target) const { return target; }  // where to go first
    virtual Routine OnReached() = 0;

    IUnit* Target() const { return _target.Get(); }  // nullptr: gone
    Vector3 TargetPosition() const { return _targetPosition; }
    bool TryUpdateTargetPosition(float delay);  // false: the last one is younger than that (s), or the target is gone
    bool IsFartherThan(float distance, Vector3 position) const;

private:
    Ref<IUnit> _target;
    Vector3 _targetPosition{0};
    float _lastTargetPositionUpdate = 0;  // game time
    float _interruptTime = 0;             // game time
    float _distanceToStop = 0;            // m
    Routine _job;
};

struct FollowTargetActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    bool isRun = false;
    bool canSitToVehicle = false;             // in the target's vehicle
    Vector2 distanceToTargetToStop{1.5f, 3};  // m, minimum and maximum
    Vector2 distanceToFight{0};               // m, minimum and maximum, while the target is fighting. 0: no difference

    DESCRIBED(FollowTargetActionConfig)
};
class FollowTargetAction final : public BaseAction<FollowTargetActionConfig, ApproachAction> {
public:
    explicit FollowTargetAction(IPassengerControlModule* passengerControlModule)
        : _passengerControlModule(passengerControlModule) {}
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;
    const WorldState& GetEffects(const ActionStackData& stackData) override;
    float GetCost(const ActionStackData& stackData) override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;
    bool IsRun() const override { return Config().isRun; }
    bool StaysInVehicle() const override { return _isKeptOutOfFight; }
    Routine OnReached() override;
    bool IsKeptOutOfFight(const IUnit* target) const;
    Vector3 WayPoint(Vector3 target) const override;
    std::optional<Vector3> PlaceInView();
    Vector3 WayAside() const;
    Routine GoTo(Vector3 place, bool isRun);
    Routine StepBack(Vector2 distance, float sampleRadius, bool isRun);
    Routine WatchFight();
    Routine LookAtHim(float duration);                  // s
    const IVehicleSeatPlace* SeatBesideTarget() const;  // nullptr: there is none
    Routine GoToDoor();
    void TakeSeatIn(IVehicle* vehicle);
    void OnVehicleChanged(IVehicle* vehicle, bool isInside);

    IPassengerControlModule* _passengerControlModule;
    bool _isKeptOutOfFight = false;
    float _wellPlacedTime = 0;  // game time
    Ref<IUnit> _passenger;      // this NPC, while it is invulnerable in the target's car
    Subscription _ride;
};

struct PlayAnimationForTargetActionConfig : BaseActionConfig {
    PooledState Preconditions() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    bool isRun = false;
    float distanceToTargetToStop = 1.5f;           // m
    float distanceToTargetToStopAnimation = 2.5f;  // m; farther away, it stops the animation
    Vector2 waitAfterAnimation{0.5f, 1.5f};        // s, minimum and maximum

    DESCRIBED(PlayAnimationForTargetActionConfig)
};
class PlayAnimationForTargetAction final : public BaseAction<PlayAnimationForTargetActionConfig, ApproachAction> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;
    const WorldState& GetEffects(const ActionStackData& stackData) override;
    float GetCost(const ActionStackData& stackData) override;
    void RequestInterruption() override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    bool IsRun() const override { return Config().isRun; }
    Routine OnReached() override;

    int _interactionId = 0;
};

}  // namespace game
