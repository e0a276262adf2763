#pragma once
#include <memory>
#include <optional>

#include "engine/physics/CastBatch.h"
#include "game/common/scene/ISimplifyCalculationHandler.h"
#include "game/units/UnitComponent.h"
#include "game/units/movement/IUnitMovement.h"

namespace game {

/// Turns requests to a unit into directions for its movement states, and looks for the ground below it.
class AbstractUniversalMovement : public UnitComponent, public IUnitMovement, public ISimplifyCalculationHandler {
public:
    static constexpr int SkipFramesAmountForSimplification = 2;  // updates in a row

    IUnitMovementSettings* Settings() const override { return _settings.get(); }
    IMovementStateMachine* StateMachine() const override { return _stateMachine.get(); }
    bool DisableRootMotion() const override { return _disableRootMotion; }
    void SetDisableRootMotion(bool disable) override { _disableRootMotion = disable; }
    float SpeedScale() const override;
    float MaxSpeed() const override { return RunSpeed(); }
    float RunSpeed() const override;
    void SetRunSpeed(float speed) override;
    float WalkSpeed() const override;
    std::optional<std::string> CurrentMoveTactic() const override { return std::nullopt; }
    float CachedGroundedSpeed() const override { return _cachedGroundedSpeed; }
    void SetCachedGroundedSpeed(float speed) override { _cachedGroundedSpeed = speed; }
    void SetSettings(const MovementStats& stats, ILayersConfig* layersConfig) override;
    void SetStateMachine(std::shared_ptr<IMovementStateMachine> stateMachine) override;
    void UpdateMovement() override;
    void StopMove() override { MoveAndLook(Vector2{0}, Vector2{0}); }
    void Move(Vector2 moveDirection) override;
    void MoveAndLook(Vector2 moveDirection, Vector2 lookDirection) override;
    void LookAtTarget(Vector3 target, bool ignoreState) override;

    void SetSimplificationLevel(int level) override { SimplifyCalculations(level != 0); }
    void SimplifyCalculations(bool isSimplify);
    bool CanUpdateAfterSimplification();  // only every third time while simplified

protected:
    void OnEnabled() override;
    void OnStart() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void ScheduleGroundProbe();
    void ConsumeGroundProbe();

    float _lastUpdateTime = 0;  // game time, s
    std::shared_ptr<IMovementStateMachine> _stateMachine;
    float _cachedGroundedSpeed = 0;
    std::unique_ptr<IUnitMovementSettings> _settings;
    bool _disableRootMotion = false;
    float _runSpeed = 0;  // m/s, before scaling
    CastBatch _groundProbe;
    float _groundReach = 0;  // m below the probe's start; ground within this distance carries the unit
    Vector3 _probedAt{0, -1000, 0};
    float _nextProbe = 0;  // game time, s
    bool _isCalculationsSimplified = false;
    int _skippedFrames = 0;

    DESCRIBED(AbstractUniversalMovement)
};

}  // namespace game
