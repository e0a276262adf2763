#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/base/Vector.h"
#include "game/units/movement/ILayersConfig.h"

namespace game {
using namespace engine;

class IMovementStateMachine;
struct MovementStats;

class IUnitMovementSettings : public ILayersConfig {
public:
    virtual const MovementStats& Stats() const = 0;
    virtual void UpdateStats(const MovementStats& settings) = 0;
};

/// Moves a unit. 2D directions are horizontal: x and z of the world.
class IUnitMovement {
public:
    virtual ~IUnitMovement() = default;
    virtual IUnitMovementSettings* Settings() const = 0;
    virtual IMovementStateMachine* StateMachine() const = 0;
    virtual bool DisableRootMotion() const = 0;
    virtual void SetDisableRootMotion(bool disable) = 0;
    virtual float SpeedScale() const = 0;
    virtual float MaxSpeed() const = 0;  // m/s
    virtual float RunSpeed() const = 0;  // m/s
    virtual void SetRunSpeed(float speed) = 0;
    virtual float WalkSpeed() const = 0;                               // m/s
    virtual std::optional<std::string> CurrentMoveTactic() const = 0;  // the movement state's name
    virtual float CachedGroundedSpeed() const = 0;
    virtual void SetCachedGroundedSpeed(float speed) = 0;
    virtual void SetSettings(const MovementStats& stats, ILayersConfig* layersConfig) = 0;
    virtual void SetStateMachine(std::shared_ptr<IMovementStateMachine> stateMachine) = 0;
    virtual void UpdateMovement() = 0;  // called by the scheduler, not every frame
    virtual void StopMove() = 0;
    virtual void Move(Vector2 moveDirection) = 0;  // and turn gradually
    virtual void MoveAndLook(Vector2 moveDirection, Vector2 lookDirection) = 0;
    virtual void LookAtTarget(Vector3 target, bool ignoreState = false) = 0;
};

}  // namespace game
