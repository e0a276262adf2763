#pragma once
#include "game/ui/binding/ViewModels.h"

namespace game {

struct YardControlsViewModel : PopupViewModelBase {};  // controls for the touch screen
struct YardToolsViewModel : PopupViewModelBase {};     // spare widgets

}  // namespace game
