#pragma once
#include <memory>
#include "game/ui/popups/tutorial/TutorialArrowPosition.h"

#include "engine/base/Delegate.h"
#include "engine/base/Owned.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/ui/Command.h"
#include "game/ui/binding/ViewModels.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

struct TutorialArrowViewModel : ComponentViewModelBase {
    ReactiveProperty<bool> IsVisible;
    NotifyCommand<SceneObject*, TutorialArrowPosition> SnapToObject;
};
struct TutorialPointViewModel : ComponentViewModelBase {
    ReactiveProperty<bool> IsVisible;
    NotifyCommand<SceneObject*, Delegate<void()>> SnapToObject;
};
struct TutorialPopupViewModel : PopupViewModelBase {
    std::shared_ptr<TutorialArrowViewModel> Arrow = MakeShared<TutorialArrowViewModel>();
    std::shared_ptr<TutorialPointViewModel> Point = MakeShared<TutorialPointViewModel>();
};

}  // namespace game
