#pragma once
#include "engine/loop/Routine.h"
#include "game/units/movement/states/AbstractMovementState.h"

namespace game {

class ICoroutineContainer;
class RopeObject;

/// The unit slides down a rope to its lower end, whichever that is, and drops off there.
class OnRopeMovementState final : public AbstractMovementState {
public:
    static constexpr float MaxSpeed = 10;  // m/s, on a vertical rope
    using AbstractMovementState::AbstractMovementState;
    ~OnRopeMovementState();
    void Enter() override;
    void Exit() override;
    void Move(Vector2 moveDirection, Vector2 lookDirection, float deltaTime) override;

private:
    RopeObject* Rope() const;
    Routine InterpolationMove(Vector3 velocity);

    float _lineT = 0;      // 0: at the rope's start; 1: at its end
    float _speedMove = 0;  // m/s towards the end
    ICoroutineContainer* _interpolationMoveContainer = nullptr;
};

}  // namespace game
