#pragma once
#include "game/units/UnitComponent.h"
#include "game/units/controls/IUnitInput.h"

namespace game {

/// Knows where a unit wants to go.
class AbstractUnitInput : public UnitComponent, public IUnitInput {
public:
    static constexpr bool Injected = false;  // the unit factory passes the services
    void Construct(ICameraManager*, IInputService*) override {}
};

class EnemyInput : public AbstractUnitInput {
public:
    Vector3 Direction() const override;
    /// Its direction at the time of the call. Each call returns a new property, which isn't updated.
    std::shared_ptr<IReadOnlyReactiveProperty<Vector3>> ReactiveDirection() override;

private:
    DESCRIBED(EnemyInput)
};

/// Knows where the player wants to go: the stick's direction, relative to the camera.
class PlayerInput : public AbstractUnitInput {
public:
    Vector3 Direction() const override;  // while the stick is at rest, the direction he is facing
    std::shared_ptr<IReadOnlyReactiveProperty<Vector3>> ReactiveDirection() override { return _reactiveDirection; }
    void Construct(ICameraManager* cameraManager, IInputService* inputService) override;

protected:
    void OnUpdate() override;

private:
    std::shared_ptr<ReactiveProperty<Vector3>> _reactiveDirection =
        std::make_shared<ReactiveProperty<Vector3>>(Vector3{0});
    Vector3 _lastInput{0};
    ICameraManager* _cameraManager = nullptr;
    IInputService* _inputService = nullptr;
    DESCRIBED(PlayerInput)
};

}  // namespace game
