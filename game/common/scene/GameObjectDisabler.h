#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/scene/SceneObject.h"
#include "game/common/input/InputActionId.h"

namespace game {

class IInputService;
enum class ButtonState;

/// Shows and hides objects alternately each time an action is pressed.
class GameObjectDisabler : public Component {
public:
    InputActionId HandleActionId;
    std::vector<Ref<SceneObject>> Objects;
    bool state = false;  // for the next press

    void Construct(IInputService* inputService);

private:
    void OnSetState(ButtonState buttonState);
    Subscription _presses;
    DESCRIBED(GameObjectDisabler)
};

}  // namespace game
