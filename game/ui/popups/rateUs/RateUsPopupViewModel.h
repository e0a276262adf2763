#pragma once
#include <string>

#include "engine/ui/Command.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

struct RateUsPopupViewModel : PopupViewModelBase {
    ActionCommand Close;
    ActionCommand Send;
    int Star = 0;        // 0: not chosen yet
    std::string Reason;  // for statistics
};

}  // namespace game
