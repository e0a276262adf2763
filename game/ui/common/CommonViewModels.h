#pragma once
#include <memory>
#include <string>

#include "engine/base/Owned.h"
#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/common/settings/ILanguageService.h"
#include "game/metagame/core/Rarity.h"
#include "game/ui/binding/ViewModels.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

struct PriceViewModel : ComponentViewModelBase {
    ReactiveProperty<Sprite> IconSprite;  // of the currency
    ReactiveProperty<int> Amount;
    ReactiveProperty<bool> ShowAmountLabel;
    ReactiveProperty<bool> ShowLoading;  // the ad that would pay for it isn't ready
};

struct ResourceViewModel : ComponentViewModelBase {
    ReactiveProperty<Sprite> IconSprite;
    ReactiveProperty<int> Amount;
    ReactiveProperty<Ref<Transform>> ViewTransform;  // the view's own node, set by it
};

/// Something that takes a while, such as watching an ad.
struct ProcessingButtonViewModel : ComponentViewModelBase {
    ReactiveProperty<bool> IsProcessing;
    ReactiveProperty<Ref<Transform>> ViewTransform;  // the view's own node, set by it
    ActionCommand Click;
};

/// A button over something in the world.
struct InteractiveButtonViewModel : ComponentViewModelBase {
    ReactiveProperty<Vector3> Position;  // in the world
    ReactiveProperty<bool> IsActive;
    ReactiveProperty<std::string> LabelId;           // a term
    ReactiveProperty<Ref<Transform>> ViewTransform;  // the view's own node, set by it
    ReactiveProperty<bool> HasPrice{true};
    std::shared_ptr<PriceViewModel> Price = MakeShared<PriceViewModel>();
    ActionCommand Click;
};

struct ContentItemViewModel : ComponentViewModelBase {
    ReactiveProperty<Rarity> ItemRarity;
    ReactiveProperty<Sprite> IconSprite;
    ReactiveProperty<int> Amount;
    ReactiveProperty<bool> ShowAmountLabel;
    ReactiveProperty<Ref<Transform>> ViewTransform;  // the view's own node, set by it
};

struct SliderViewModel : ComponentViewModelBase {
    ReactiveProperty<float> Value;    // within the range
    ReactiveProperty<Vector2> Range;  // least and most
};

struct SetLanguageButtonViewModel : ComponentViewModelBase {
    ReactiveProperty<std::string> LanguageLabel;
    ReactiveProperty<std::string> LabelFont;  // its name
    ReactiveProperty<SystemLanguage> Language{SystemLanguage::English};
    ReactiveProperty<bool> IsSelected;
    NotifyCommand<SystemLanguage> Select;
};
struct SelectLanguagePanelViewModel : ComponentViewModelBase {
    ReactiveCollection<std::shared_ptr<SetLanguageButtonViewModel>> LanguageButtons;
};

struct ProgressViewModel : ComponentViewModelBase {
    ReactiveProperty<int> CurrentValue;
    ReactiveProperty<int> TargetValue;
};
struct DotProgressViewModel : ComponentViewModelBase {
    ReactiveProperty<int> MaxValue;
    ReactiveProperty<int> CurrentValue;
};

}  // namespace game
