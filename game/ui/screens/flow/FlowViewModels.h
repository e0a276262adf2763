#pragma once
#include <string>

#include "engine/ui/Command.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

struct OnInternetConnectionPopupViewModel : PopupViewModelBase {};
struct SelectPlayerGenderPopupViewModel : ScreenViewModelBase {
    NotifyCommand<std::string> AcceptCharacter;  // a skin's id, as the next
    NotifyCommand<std::string> SelectGender;
};
struct EmptyScreenViewModel : ScreenViewModelBase {};
struct ChallengeCutsceneScreenModel : ScreenViewModelBase {
    NotifyCommand<std::string> SetupDescription;  // a term
};
struct NewFeatureUpdatePopupViewModel : PopupViewModelBase {
    ActionCommand Back;
    ActionCommand LookAtFeatureClick;
};

}  // namespace game
