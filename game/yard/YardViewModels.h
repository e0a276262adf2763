#pragma once
#include "game/ui/binding/ViewModels.h"

namespace game {

struct YardControlsViewModel : PopupViewModelBase {};  // on-screen controls
struct YardToolsViewModel : PopupViewModelBase {};     // spare widgets

}  // namespace game
