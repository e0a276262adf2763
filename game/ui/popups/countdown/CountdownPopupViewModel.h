/*
 * Carries the state and commands for the countdown popup and for the area's progress bar.
 * PopupType and IsStart are read on every beat, so they have to be set before ShowCountdown is
 * executed.
 */
#pragma once
#include <string>

#include "engine/base/Color.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Type.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

// The countdown throws on any other value, so a new look needs its own objects, label and width in
// the view too.
enum class CountdownType { Default, ShootingRange };
DESCRIBE_ENUM(CountdownType, Default, ShootingRange)
struct CountdownPopupViewModel : PopupViewModelBase {
    NotifyCommand<int> ShowCountdown;  // s
    ReactiveProperty<std::string> FinalWord;
    ReactiveProperty<bool> IsStart;  // counts down to a start; false: to an end
    ReactiveProperty<CountdownType> PopupType;
    ActionCommand ForceHide;
};
struct ProgressBarCountdownPopupViewModel : PopupViewModelBase {
    ReactiveProperty<bool> IsActive;
    ReactiveProperty<float> Progress;  // 0 to 1
    ReactiveProperty<Sprite> Icon;
    // An alpha of 0 hides the icon altogether.
    ReactiveProperty<engine::Color> Color;
};

}  // namespace game
