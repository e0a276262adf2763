#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "game/common/input/ButtonState.h"
#include "game/common/tweens/FloatTransition.h"
#include "game/units/movement/states/AbstractKorvexMovementState.h"
#include "game/units/movement/states/AbstractMovementState.h"
#include "game/units/movement/states/MovementStateSettings.h"

namespace engine {
class Transform;
}

namespace game {

class IInputService;

/// Free flight for developers, steered with the stick, two buttons and the camera's direction.
class GodModeMovementState final : public AbstractKorvexMovementState<KorvexGodModeMovementStateSettings> {
public:
    GodModeMovementState(IUnit* unit, const KorvexGodModeMovementStateSettings& config, IInputService* inputs);
    void Enter() override;
    void Exit() override;
    void Move(Vector3 moveDirection, Vector3 lookDirection, float deltaTime) override;

private:
    void OnMoveUpChangeState(ButtonState state);
    void OnMoveDownChangeState(ButtonState state);
    Vector3 InputVector() const;
    float CameraLift(Vector2 stick) const;

    IInputService* _inputs;
    Ref<Transform> _cameraTransform;
    bool isMoveUpPressed = false;
    bool isMoveDownPressed = false;
    Subscriptions _buttons;
    Vector3 _currentSpeed{0};  // m/s
};

/// The player falls through a storm and can steer.
class FallControllableMovementState final : public AbstractMovementState {
public:
    FallControllableMovementState(IUnit* unit, const FallControllableMovementStateSettings& settings);
    void Enter() override;
    void Exit() override;
    void Move(Vector2 moveDirection, Vector2 lookDirection, float deltaTime) override;

private:
    Vector3 TargetVelocity() const;
    Vector3 TargetInertia(Vector3 target) const;

    const FallControllableMovementStateSettings& _settings;
    Ref<Transform> _cameraTransform;
    Vector3 _currentSpeed{0};  // m/s
    FloatTransitionSettings _velocitySettings, _inertiaSettings;
    FloatTransition verticalVelocityTransition{&_velocitySettings};
    FloatTransition inertiaTransition{&_inertiaSettings};
    Vector3 _inertiaDirection{0};
};

}  // namespace game
