#pragma once
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/common/input/ButtonState.h"
#include "game/common/input/InputActionId.h"

namespace game {

class IInputService;
class IPlayerUnitCheats;

/// Shows and hides the debug panel with a key.
class CheatMenuPresenter : public Component {
public:
    void Construct(IInputService* inputService);

private:
    void OnSetState(ButtonState state);

    InputActionId ShowActionId;
    Subscription _key;

    DESCRIBED(CheatMenuPresenter)
};

/// Makes the player invulnerable with a key, and mortal again.
class CheatsController : public Component {
public:
    void Construct(IInputService* inputService, IPlayerUnitCheats* playerUnitCheats);

private:
    void OnSetState(ButtonState state);

    InputActionId GodModeId;
    Subscription _key;
    IPlayerUnitCheats* _playerUnitCheats = nullptr;

    DESCRIBED(CheatsController)
};

}  // namespace game
