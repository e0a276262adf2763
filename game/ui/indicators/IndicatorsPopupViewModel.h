#pragma once
#include <memory>
#include <string>

#include "engine/base/Color.h"
#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Vector.h"
#include "engine/ui/Sprite.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

/// Points at something in the world, from the screen's edge if it is out of view.
struct SimpleIndicatorViewModel : ComponentViewModelBase {
    ReactiveProperty<Sprite> Icon;
    ReactiveProperty<bool> ShowOffScreen;
    ReactiveProperty<bool> HideIconOnScreen;
    ReactiveProperty<bool> IsHide;
    ReactiveProperty<bool> ShowArrow;
    ReactiveProperty<Vector3> Position;  // in the world
    ReactiveProperty<Vector2> IconSize;
    ReactiveProperty<Color> ArrowColor;
    ReactiveProperty<Color> IconColor;
    ReactiveProperty<bool> ShowText;
    ReactiveProperty<std::string> Text;
};
struct IndicatorsPopupViewModel : PopupViewModelBase {
    ReactiveCollection<std::shared_ptr<SimpleIndicatorViewModel>> SimpleIndicators;
    ReactiveProperty<bool> AreInvisible;
};

struct WorldSpriteViewModel : ComponentViewModelBase {
    ReactiveProperty<Vector3> Position;
    ReactiveProperty<Vector2> Scale;  // metres wide and high
    ReactiveProperty<engine::Sprite> Sprite;
    ReactiveProperty<bool> IsHidden;
};
struct WorldSpriteSetPopupViewModel : PopupViewModelBase {
    ReactiveCollection<std::shared_ptr<WorldSpriteViewModel>> WorldSprites;
};

}  // namespace game
