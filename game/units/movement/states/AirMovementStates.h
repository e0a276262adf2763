#pragma once
#include "game/units/movement/states/AbstractKorvexMovementState.h"
#include "game/units/movement/states/AbstractMovementState.h"
#include "game/units/movement/states/MovementStateSettings.h"

namespace game {

class ICameraManager;

/// Gravity, and the speed that it had.
class KorvexFreeFallMovementState final : public AbstractKorvexMovementState<KorvexFreeFallMovementStateSettings> {
public:
    using AbstractKorvexMovementState::AbstractKorvexMovementState;
    void Enter() override;
    void Exit() override;
    void Move(Vector3 moveDirection, Vector3 lookDirection, float deltaTime) override;
};

/// Lasts as long as the animation that fits how hard it came down.
class FreeFallLandingMovementState final : public AbstractMovementState {
public:
    FreeFallLandingMovementState(IUnit* unit, const FreeFallMoveStateSettings& settings, ICameraManager* cameraManager)
        : AbstractMovementState(unit), _settings(settings), _cameraManager(cameraManager) {}
    void Enter() override;
    void Exit() override;
    void Move(Vector2 moveDirection, Vector2 lookDirection, float deltaTime) override;

private:
    const FreeFallMoveStateSettings& _settings;
    float _exitTime = 0;  // game time, s
    ICameraManager* _cameraManager;
};

}  // namespace game
