#pragma once
#include <string>

#include "engine/base/ReactiveProperty.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

struct ActivityAcceptancePopupViewModel : PopupViewModelBase {
    ReactiveProperty<Sprite> ActivityImage;
    ReactiveProperty<VideoClip> ActivityVideoClip;
    ReactiveProperty<std::string> ActivityNameId;  // a term
    ReactiveProperty<int> Cash{0};                 // what it pays; 0: not known yet
    ReactiveProperty<Sprite> FriendImage;          // who joins the player afterwards; missing: nobody
    ActionCommand ShowPopup;
    ActionCommand HidePopup;
};

}  // namespace game
