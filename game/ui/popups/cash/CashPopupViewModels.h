/*
 * View models for cash displays, a cash shop and its products. They hold state and commands but
 * compute nothing: views follow the properties and execute the commands. Two transforms go the
 * other way, written by a view so that code holding the model can find a place on the screen.
 */
#pragma once
#include <memory>
#include <string>

#include "engine/base/Owned.h"
#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/ui/binding/ViewModels.h"
#include "game/ui/common/CommonViewModels.h"

namespace engine {
// Declaring the class is enough here, since the models hold it only through Ref.
class Transform;
}

namespace game {
using namespace engine;

struct CashPopupViewModel : PopupViewModelBase {
    ReactiveProperty<int> Cash;
    ActionCommand OpenCashShop;
    ReactiveProperty<bool> IsAddVisible;
    // Starts as true, so the shop button can be pressed until something switches it off.
    ReactiveProperty<bool> PossibilityOpenShop{true};
    ReactiveProperty<bool> IsLayerUpper;
    ReactiveProperty<bool> IsCashInvisible;
};
struct CityCashPopupViewModel : PopupViewModelBase {
    ReactiveProperty<int> CurrentCash;
    ReactiveProperty<int> MaxCash;
    ReactiveProperty<bool> IsPopupHighlighted;
    ReactiveProperty<bool> IsCanvasDisabled;
    NotifyCommand<int> ShowLoss;  // the amount just lost
    ActionCommand OnPopupClicked;
};

// Counting starts at 1, so a zero value matches no named type, and ShopProductView then hides its
// ads part.
enum class ShopProductType { Ads = 1 };
DESCRIBE_ENUM(ShopProductType, Ads)
struct ShopProductViewModel : ComponentViewModelBase {
    ReactiveProperty<Ref<Transform>> ViewNode;  // set by the view
    ReactiveProperty<ShopProductType> Type;
    ReactiveProperty<int> Count;
    ReactiveProperty<Sprite> ProductIcon;
    ReactiveProperty<std::string> AdsTimer;
    ReactiveProperty<bool> IsCollected;
    std::shared_ptr<ProcessingButtonViewModel> WatchAdButton = MakeShared<ProcessingButtonViewModel>();
    // Passes the product itself, so one handler can serve many cards and still know which was
    // pressed.
    NotifyCommand<ShopProductViewModel*> TryShowAds;
};
struct ShopProductContentViewModel : ComponentViewModelBase {
    ReactiveProperty<Sprite> ContentPreview;
    ReactiveProperty<Sprite> ProductIcon;
    ReactiveProperty<int> ProductCount;
};
struct CashShopPopupViewModel : PopupViewModelBase {
    ReactiveCollection<std::shared_ptr<ShopProductViewModel>> Products;
    ReactiveProperty<Ref<Transform>> CashSpawnAnchor;  // set by the view
    ActionCommand Back;
    ReactiveProperty<int> Cash;
};

}  // namespace game
