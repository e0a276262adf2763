#pragma once
#include <memory>

#include "engine/base/Color.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Vector.h"
#include "engine/ui/Command.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

struct MessageViewSettings;

/// A number that flies off a hit.
struct CombatMessageViewModel : ComponentViewModelBase {
    NotifyCommand<const MessageViewSettings&, int, Vector3, Vector3> Setup;  // number, place, direction of the hit
    ReactiveProperty<bool> IsPooled;                                         // it has ended and can be reused
    ActionCommand Move;
};
struct CombatMessagesViewModel : PopupViewModelBase {
    NotifyCommand<std::shared_ptr<CombatMessageViewModel>> CreateMessage;
};

/// The plain version of a number that flies off a hit.
struct MessageViewModel : ComponentViewModelBase {
    NotifyCommand<int, Color, Vector3> Setup;  // number, colour, place
    ReactiveProperty<bool> IsPooled;
    ActionCommand Move;
};
struct MessagesViewModel : PopupViewModelBase {
    NotifyCommand<std::shared_ptr<MessageViewModel>> CreateMessage;
};

}  // namespace game
