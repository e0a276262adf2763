#pragma once
#include <string>

#include "engine/base/ReactiveProperty.h"
#include "engine/base/Vector.h"
#include "engine/ui/Command.h"
#include "game/ui/binding/ViewModels.h"
#include "game/ui/notifications/NotificationConfig.h"

namespace game {
using namespace engine;

struct VignetteBlinkConfig;

struct VignettePopupViewModel : PopupViewModelBase {
    NotifyCommand<const VignetteBlinkConfig*> Blink;
};
struct NotificationPopupViewModel : PopupViewModelBase {
    static constexpr float Fade = 0.5f, Stay = 3, Whole = Fade + Stay + Fade;  // s, real time

    NotifyCommand<NotificationPopupPositionType, NotificationTextType> Setup;
    ReactiveProperty<Vector3> Position;  // on the screen
    ReactiveProperty<std::string> Text;  // a term
    ActionCommand ShowNotification;
};
struct HintsPopupViewModel : PopupViewModelBase {
    NotifyCommand<Vector3, std::string> ShowHint;  // a place, a term
};
struct DriftScorePopupViewModel : PopupViewModelBase {
    ReactiveProperty<std::string> ScoreText;
    ActionCommand StartPunchAnimation;
    ActionCommand StartHideAnimation;
};
struct CinematicFadePopupModel : PopupViewModelBase {};

}  // namespace game
