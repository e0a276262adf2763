#pragma once
#include <utility>

#include "game/units/movement/states/AbstractKorvexMovementState.h"
#include "game/units/movement/states/AbstractMovementState.h"
#include "game/units/movement/states/MovementStateSettings.h"

namespace game {

class ICameraManager;

/// The unit falls, with gravity and its remaining speed.
class KorvexFreeFallMovementState final : public AbstractKorvexMovementState<KorvexFreeFallMovementStateSettings> {
public:
    using AbstractKorvexMovementState::AbstractKorvexMovementState;
    void Enter() override;
    void Exit() override;
    void Move(Vector3 moveDirection, Vector3 lookDirection, float deltaTime) override;
    bool ComesDownHard() const;
    float TakeSpeedAtTouchDown() { return std::exchange(_speedAtTouchDown, 0.0f); }

private:
    float _speedAtTouchDown = 0;  // m/s upwards, so negative
};

/// The unit lands. This lasts as long as the animation, which depends on how hard it came down.
class FreeFallLandingMovementState final : public AbstractMovementState {
public:
    FreeFallLandingMovementState(IUnit* unit, const FreeFallMoveStateSettings& settings, ICameraManager* cameraManager,
                                 KorvexFreeFallMovementState* fall)
        : AbstractMovementState(unit), _settings(settings), _cameraManager(cameraManager), _fall(fall) {}
    void Enter() override;
    void Exit() override;
    void Move(Vector2 moveDirection, Vector2 lookDirection, float deltaTime) override;

private:
    const FreeFallMoveStateSettings& _settings;
    float _exitTime = 0;  // game time, s
    ICameraManager* _cameraManager;
    KorvexFreeFallMovementState* _fall;  // belongs to the same machine
};

}  // namespace game
