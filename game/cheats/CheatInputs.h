#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/common/input/ButtonState.h"
#include "game/common/input/InputActionId.h"

namespace game {

class IInputService;
class IPlayerUnitCheats;

/// A key shows the debug panel, and hides it again.
class CheatMenuPresenter : public Component {
public:
    void Construct(IInputService* inputService);

protected:
    void OnDestroyed() override;

private:
    void OnSetState(ButtonState state);

    InputActionId ShowActionId;
    IInputService* _inputService = nullptr;

    DESCRIBED(CheatMenuPresenter)
};

/// A key makes the player invulnerable, and mortal again.
class CheatsController : public Component {
public:
    void Construct(IInputService* inputService, IPlayerUnitCheats* playerUnitCheats);

protected:
    void OnDestroyed() override;

private:
    void OnSetState(ButtonState state);

    InputActionId GodModeId;
    IInputService* _inputService = nullptr;
    IPlayerUnitCheats* _playerUnitCheats = nullptr;

    DESCRIBED(CheatsController)
};

}  // namespace game
