#pragma once
#include "engine/base/Lifetime.h"
#include "engine/base/Vector.h"
#include "game/common/IStateMachine.h"

namespace game {
using namespace engine;

class IUnit;
class IUnitMovementSettings;

/// One way for a unit to move. Directions are horizontal: x and z of the world.
class AbstractMovementState : public Lifetime, public IBaseState {
public:
    explicit AbstractMovementState(IUnit* unit) : Unit(unit) {}
    bool IsGrounded() const;
    IUnitMovementSettings* Settings() const;
    float AnimatorMovementSpeed() const;
    void SetAnimatorMovementSpeed(float speed);
    Vector2 AnimatorMovementDirection() const;
    void SetAnimatorMovementDirection(Vector2 direction);
    virtual void Move(Vector2 moveDirection, Vector2 lookDirection, float deltaTime) = 0;
    void OnUpdate(float deltaTime) override;
    void OnFixedUpdate(float) override {}

protected:
    void StopAnimator();  // and forgets where it wanted to go
    IUnit* Unit;
};

}  // namespace game
