#pragma once
#include "engine/base/Subscription.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"
#include "game/common/input/ButtonState.h"
#include "game/common/input/InputActionId.h"
#include "game/units/UnitComponent.h"

namespace game {

class ICameraManager;
class IInputService;

/// Turns the player's input into the hero's actions.
class PlayerController : public UnitComponent {
public:
    static constexpr bool Injected = false;  // the unit factory passes the services
    void Construct(ICameraManager* cameraManager, IInputService* inputService);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;

private:
    void Follow();
    Task<> SendCurrentInput();
    bool IsDeaf() const;  // ignores buttons
    void StrikeOn();
    void OnInputEvent(const std::string& actionName, ButtonState state);
    void OnSprint(ButtonState state);
    void OnDirection(Vector2 direction);
    void OnEnergyAvailable(bool isAvailable);

    InputActionId sprintActionId;
    ICameraManager* _cameraManager = nullptr;
    IInputService* _inputService = nullptr;
    Vector2 _direction{0};
    float _nextBlow = 0;           // game time
    Subscriptions _subscriptions;  // while it is on
    DESCRIBED(PlayerController)
};

}  // namespace game
