#pragma once
#include <memory>

#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

enum class QTEButtonState { Press, Hold, Release };
DESCRIBE_ENUM(QTEButtonState, Press, Hold, Release)
struct QTEButtonViewModel : ComponentViewModelBase {
    ReactiveProperty<bool> IsActiveTap;
    ReactiveProperty<Sprite> Icon;
    ReactiveProperty<Vector2> Position;  // on the popup
    ReactiveProperty<float> Progress;    // 0 to 1
    ReactiveProperty<float> Visibility;  // 0 to 1
    ActionCommand Click;
    NotifyCommand<QTEButtonState> SetButtonState;
    NotifyCommand<bool> PlayCompleteAnimation;  // whether it succeeded
};
struct QuickTimeEventsPopupViewModel : PopupViewModelBase {
    ReactiveCollection<std::shared_ptr<QTEButtonViewModel>> Buttons;
};

}  // namespace game
