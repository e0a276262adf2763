#pragma once
#include "engine/animation/Animator.h"
#include "game/units/movement/states/AbstractMovementState.h"

// States in which nobody steers.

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
    Ref<Transform> _ground;    // on which it has landed, and
    Vector3 _groundAt{0};      // where that was then
    Vector3 _head{0};          // where it was when it last moved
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

/// Where every unit begins, and from where it finds its way into the others.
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
