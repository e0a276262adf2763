#pragma once
#include "engine/base/Subscription.h"
#include "game/units/UnitComponent.h"
#include "game/units/controls/IUnitInput.h"

namespace game {

/// Tells where a unit wants to go.
class AbstractUnitInput : public UnitComponent, public IUnitInput {
public:
    static constexpr bool Injected = false;  // the unit factory hands the services over
    void Construct(ICameraManager*, IInputService*) override {}
};

class EnemyInput : public AbstractUnitInput {
public:
    Vector3 Direction() const override;
    /// Where it looks at the moment of asking: a new one each time, which does not follow.
    std::shared_ptr<IReadOnlyReactiveProperty<Vector3>> ReactiveDirection() override;

private:
    DESCRIBED(EnemyInput)
};

/// Tells where the player wants to go: the stick, as the camera sees it.
class PlayerInput : public AbstractUnitInput {
public:
    Vector3 Direction() const override;  // where he looks while the stick rests
    std::shared_ptr<IReadOnlyReactiveProperty<Vector3>> ReactiveDirection() override { return _reactiveDirection; }
    void Construct(ICameraManager* cameraManager, IInputService* inputService) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override { _disposable.End(); }

private:
    void Follow();
    void OnStick(Vector2 direction);

    std::shared_ptr<ReactiveProperty<Vector3>> _reactiveDirection =
        std::make_shared<ReactiveProperty<Vector3>>(Vector3{0});
    Vector3 _lastInput{0};
    ICameraManager* _cameraManager = nullptr;
    IInputService* _inputService = nullptr;
    Subscription _disposable;
    DESCRIBED(PlayerInput)
};

}  // namespace game
