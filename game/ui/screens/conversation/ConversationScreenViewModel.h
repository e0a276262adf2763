#pragma once
#include <string>

#include "engine/base/ReactiveProperty.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

struct ConversationResponseData {
    std::string UnitName;
    std::string UnitMessage;
    Sprite Portrait;
    bool FlipIcon = false;
    bool IsPlayer = false;
};
struct ConversationResponseShortAnswerData {
    Sprite Icon;
    std::string Message;
};
struct ConversationScreenViewModel : ScreenViewModelBase {
    ReactiveProperty<float> WaitingTime;  // seconds that a complete line stays
    ReactiveProperty<float> TypingDelay;  // seconds between letters
    ActionCommand HideAnswerButtons;
    ActionCommand HideDialog;
    ActionCommand RequestNextAction;
    NotifyCommand<int> ClickShortAnswerButton;
    NotifyCommand<ConversationResponseShortAnswerData, int> SetShortAnswer;  // the button's index
    NotifyCommand<ConversationResponseData> ShowDialog;
};

struct MessageDetails {
    std::string Author;
    std::string Message;
    float Duration = 0;  // s
};
struct DialoguePopupViewModel : PopupViewModelBase {
    NotifyCommand<MessageDetails> ShowMessage;  // an empty one ends the last
};

}  // namespace game
