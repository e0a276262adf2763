#pragma once
#include <string>

#include "engine/ui/Command.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

struct OnInternetConnectionPopupViewModel : PopupViewModelBase {};
struct SelectPlayerGenderPopupViewModel : ScreenViewModelBase {
    NotifyCommand<std::string> AcceptCharacter;  // a skin's id
    NotifyCommand<std::string> SelectGender;     // the id of that hero's skin
};
struct EmptyScreenViewModel : ScreenViewModelBase {};
struct ChallengeCutsceneScreenModel : ScreenViewModelBase {
    NotifyCommand<std::string> SetupDescription;  // a term
    ReactiveProperty<bool> CanSkip;               // by Submit
};
struct NewFeatureUpdatePopupViewModel : PopupViewModelBase {
    ActionCommand Back;
    ActionCommand LookAtFeatureClick;
};

}  // namespace game
