#pragma once
#include "engine/animation/Animator.h"
#include "game/units/movement/states/AbstractMovementState.h"

// States without any steering.

namespace game {

class DeadMovementState final : public AbstractMovementState {
public:
    using AbstractMovementState::AbstractMovementState;
    void Enter() override;
    void Exit() override;
    void Move(Vector2 moveDirection, Vector2 lookDirection, float deltaTime) override;

private:
    bool LiesStill();
    bool HasLostGround() const;

    bool _isLanded = false;
    Ref<Transform> _ground;    // what it landed on …
    Vector3 _groundAt{0};      // … and where that was at the time
    Vector3 _head{0};          // where the head was when it last moved
    float _lastMovedTime = 0;  // game time
};

class CinematicMovementState final : public AbstractMovementState {
public:
    using AbstractMovementState::AbstractMovementState;
    void Enter() override;
    void Exit() override;
    void Move(Vector2, Vector2, float) override {}
};

class IdleMovementState final : public AbstractMovementState {
public:
    using AbstractMovementState::AbstractMovementState;
    void Enter() override;
    void Exit() override;
    void Move(Vector2, Vector2, float) override {}
};

/// Every unit starts in this state, and finds its way into the others from here.
class EmptyMovementState final : public AbstractMovementState {
public:
    using AbstractMovementState::AbstractMovementState;
    void Enter() override;
    void Exit() override;
    void Move(Vector2, Vector2, float) override {}

private:
    AnimatorCulling _cachedCullingMode = AnimatorCulling::SkipTransforms;
};

}  // namespace game
