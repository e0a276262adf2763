#pragma once
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Vector.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

struct LoadingPopupViewModel : PopupViewModelBase {
    ReactiveProperty<Sprite> SplashImage;
    ReactiveProperty<Sprite> LogoImage;
    ReactiveProperty<Sprite> AdditionalLogoImage;    // missing: none
    ReactiveProperty<Vector2> LogoOffset;            // added to its position
    ReactiveProperty<Vector2> ProgressBarOffset;     // added to its position
    ReactiveProperty<Vector2> AdditionalLogoOffset;  // added to its position
    ReactiveProperty<Vector2> AdditionalLogoSize;
    NotifyCommand<float, float, float> UpdateProgress;  // 0 to 1; seconds to wait before and after
};
struct FadePopupViewModel : PopupViewModelBase {};

}  // namespace game
