#pragma once
#include <string>

#include "engine/base/Color.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/metagame/core/GameplayActivityType.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

struct PlayerStatusViewModel : PopupViewModelBase {
    ReactiveProperty<bool> FreePlayStatus;
    ReactiveProperty<bool> InBattleStatus;
};
struct ProgressBarPopupViewModel : PopupViewModelBase {
    ReactiveProperty<game::GameplayActivityType> GameplayActivityType;
    ReactiveProperty<std::string> HeaderId;  // a term
    ReactiveProperty<float> Progress;        // 0 to 1
    ReactiveProperty<std::string> ProgressText;
    ReactiveProperty<Color> IconColor;
    ReactiveProperty<Sprite> IconSprite;
    NotifyCommand<Color, Color> SetBarGradientColor;
    ReactiveProperty<bool> IsVisible;
    ReactiveProperty<bool> IsClockEnabled;
};
struct CounterPopupViewModel : PopupViewModelBase {
    ReactiveProperty<std::string> CounterText;
    ReactiveProperty<bool> IsVisible;
};
struct DefendObjectMissionPopupViewModel : PopupViewModelBase {
    ReactiveProperty<Sprite> UnitImage;
    ReactiveProperty<std::string> UnitName;          // a term
    ReactiveProperty<std::string> ProgressLabelKey;  // a term
    ReactiveProperty<float> Duration;                // s
    ReactiveProperty<float> TimeLeft;                // s
    ReactiveProperty<float> MaxHealth{60};
    ReactiveProperty<float> Health;
    NotifyCommand<bool> EnablePopup;
    ReactiveProperty<bool> DefendMissionActivated;
};

}  // namespace game
