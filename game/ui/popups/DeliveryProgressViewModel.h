#pragma once
#include "engine/base/ReactiveProperty.h"
#include "engine/ui/Command.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

struct DeliveryProgressViewModel : PopupViewModelBase {
    ReactiveProperty<int> MaxItemsCount;
    ReactiveProperty<int> CurrentItemIndex;
    ReactiveProperty<bool> CanShow;  // false: the other properties are ignored
    ActionCommand Clear;
};

}  // namespace game
