/*
 * Holds what a hero's button shows and the command it raises. Values run from here to the view;
 * ViewObject and Select run the other way, carrying the view's scene object and the id of the
 * pressed hero.
 */
#pragma once
#include <memory>
#include <string>

#include "engine/base/Owned.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/ui/binding/ViewModels.h"
#include "game/ui/common/CommonViewModels.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

enum class CharacterSelectButtonType {
    Obtain,
    AvailableForDiscoveryForPercents,
    AvailableForDiscoveryInProgression,
};
// Keep this list in step with the enum: the view's SetType throws for a value that has no name
// here.
DESCRIBE_ENUM(CharacterSelectButtonType, Obtain, AvailableForDiscoveryForPercents, AvailableForDiscoveryInProgression)
struct CharacterSelectButtonViewModel : ComponentViewModelBase {
    ReactiveProperty<std::string> CharacterId;
    ReactiveProperty<int> Level;
    ReactiveProperty<Sprite> Icon;
    ReactiveProperty<bool> IsSelected;
    ReactiveProperty<bool> IsObtained;
    ReactiveProperty<bool> HasUpgrades;
    ReactiveProperty<CharacterSelectButtonType> ButtonType;
    ReactiveProperty<Ref<SceneObject>> ViewObject;  // set by the view
    // Made together with the model, so the view can bind its nested progress view to it at once.
    std::shared_ptr<ProgressViewModel> ShardsProgress = MakeShared<ProgressViewModel>();
    NotifyCommand<std::string> Select;  // the character's id
};

}  // namespace game
