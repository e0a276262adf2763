#pragma once
#include <memory>
#include <string>

#include "engine/base/Color.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Owned.h"
#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/ui/binding/ViewModels.h"
#include "game/ui/common/CommonViewModels.h"
#include "game/ui/screens/shop/ShopConfig.h"

namespace engine {
class SceneObject;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

enum class ShopOpenReason { ButtonPressed, WeaponZoneEntered, SkinsZoneEntered };
DESCRIBE_ENUM(ShopOpenReason, ButtonPressed, WeaponZoneEntered, SkinsZoneEntered)

/// The content of one tab.
class IShopWrapper {
public:
    virtual ~IShopWrapper() = default;
    virtual ShopTabType Type() const = 0;
    virtual void SetWrapperActive(bool isSelected) = 0;
};

// Commands pass the model whose view was touched.

struct ShopTabViewModel : ComponentViewModelBase {
    ShopTabType Type = ShopTabType::Currency;
    ShopTabState State = ShopTabState::None;
    ReactiveProperty<std::string> Title;  // a term
    ReactiveProperty<Sprite> Background;
    ReactiveProperty<Sprite> Icon;
    ReactiveProperty<float> IconAlpha;
    ReactiveProperty<bool> IsLocked;
    NotifyCommand<bool> SetWrapperActive;
    NotifyCommand<ShopTabViewModel*> OnTabSelected;
    ReactiveProperty<Ref<SceneObject>> ViewObject;  // set by the view
};

enum class ShopClothesItemState {
    None = 0,
    AvailableToSelect = 1,
    AvailableToBuy = 2,
    AvailableToAdsWatch = 3,
    Locked = 5,
};
DESCRIBE_ENUM(ShopClothesItemState, None, AvailableToSelect, AvailableToBuy, AvailableToAdsWatch, Locked)
struct ShopClothesItemViewModel : ComponentViewModelBase {
    std::string ItemId;
    ReactiveProperty<ShopClothesItemState> State;
    bool IsDefault = false;  // worn when nothing else is, so it can't be taken off
    ReactiveProperty<bool> IsSelected;
    ReactiveProperty<bool> IsEquipped;
    ReactiveProperty<Color> EquippedBadgeColor;
    ReactiveProperty<Sprite> BackgroundSprite;
    ReactiveProperty<Vector2> BackgroundSize;
    ReactiveProperty<Sprite> Icon;
    std::string Title;        // a term
    std::string Rarity;       // a term
    std::string Description;  // a term
    ReactiveProperty<std::string> Price;
    NotifyCommand<ShopClothesItemViewModel*> OnItemSelected;
};
struct ShopClothesTabViewModel : ComponentViewModelBase {
    ShopClothesTabType Type = ShopClothesTabType::None;
    ShopTabState State = ShopTabState::None;
    ReactiveProperty<Sprite> Background;
    ReactiveProperty<Sprite> Icon;
    ReactiveProperty<float> IconAlpha;
    ReactiveProperty<bool> IsLocked;
    NotifyCommand<ShopClothesTabViewModel*> OnTabSelected;
};
struct ShopClothesViewModel : ScreenViewModelBase {
    float ClothesStandRotationSensitivity = 0;  // degrees per pixel
    ReactiveCollection<std::shared_ptr<ShopClothesTabViewModel>> Tabs;
    ReactiveCollection<std::shared_ptr<ShopClothesItemViewModel>> Items;
    ReactiveProperty<std::shared_ptr<ShopClothesItemViewModel>> CurrentItem;
    ActionCommand RefreshSidebar;
    NotifyCommand<std::string> EquipItem;  // an item's id
    NotifyCommand<std::string> BuyItem;    // an item's id
    NotifyCommand<float> RotateCharacter;  // degrees
};

struct ShopConsumablesItemViewModel : ComponentViewModelBase {
    std::string Id;  // the weapon's
    ReactiveProperty<bool> IsSelected;
    Sprite Icon;
    ReactiveProperty<Sprite> IconMini;
    ReactiveProperty<std::string> Title;  // a term
    ReactiveProperty<int> Ammo;
    ReactiveProperty<std::string> Price;
    int Damage = 0;    // squares lit on its bar
    int Accuracy = 0;  // squares lit on its bar
    int FireRate = 0;  // squares lit on its bar
    int CashAmmo = 0;  // rounds for cash
    int AdsAmmo = 0;   // rounds for a watched ad
    NotifyCommand<ShopConsumablesItemViewModel*> OnItemSelected;
};
struct ShopConsumablesViewModel : ScreenViewModelBase {
    ReactiveCollection<std::shared_ptr<ShopConsumablesItemViewModel>> Items;
    ReactiveProperty<std::shared_ptr<ShopConsumablesItemViewModel>> CurrentItem;
    ActionCommand RefreshSidebar;
    ReactiveProperty<bool> EnableAdsButton;
    std::shared_ptr<ProcessingButtonViewModel> WatchAdButton = MakeShared<ProcessingButtonViewModel>();
    ActionCommand BuyItem;
    ActionCommand ShowAds;
    ActionCommand TryDrag;
};

struct ShopCurrencyItemViewModel : ComponentViewModelBase {
    Ref<Transform> ViewNode;  // set by the view
    std::string OfferId;
    bool IsBigItem = false;
    ReactiveProperty<bool> IsAds;
    ReactiveProperty<Sprite> Icon;
    ReactiveProperty<Vector2> IconPosition;
    ReactiveProperty<Vector2> IconSize;
    ReactiveProperty<int> Cash;
    std::shared_ptr<ProcessingButtonViewModel> WatchAdButton = MakeShared<ProcessingButtonViewModel>();
    ReactiveProperty<std::string> AdsTimer;
    bool IsAdsCollected = false;
    ActionCommand UpdateAdsWrapper;
    NotifyCommand<ShopCurrencyItemViewModel*> ShowAds;
};
struct ShopCurrencyTabViewModel : ComponentViewModelBase {
    ShopCurrencyTabType Type = ShopCurrencyTabType::None;
    ShopTabState State = ShopTabState::None;
    ReactiveProperty<Sprite> Background;
    ReactiveProperty<Sprite> Icon;
    ReactiveProperty<float> IconAlpha;
    ReactiveProperty<bool> IsLocked;
    NotifyCommand<ShopCurrencyTabViewModel*> OnTabSelected;
};
struct ShopCurrencyViewModel : ScreenViewModelBase {
    ReactiveCollection<std::shared_ptr<ShopCurrencyTabViewModel>> Tabs;
    ReactiveCollection<std::shared_ptr<ShopCurrencyItemViewModel>> Items;
};

/// Something bought or chosen with a single press: a hero's next level, a car, an offer.
struct ShopGoodsItemViewModel : ComponentViewModelBase {
    ReactiveProperty<Sprite> Icon;
    ReactiveProperty<std::string> Title;   // a term
    ReactiveProperty<std::string> Note;    // a term
    ReactiveProperty<std::string> Amount;  // how many the player already has; may be empty
    ReactiveProperty<std::string> Price;   // as on price tags; empty: shows the action's name
    ReactiveProperty<std::string> Action;  // a term; empty if there is a price or nothing to do
    int Cost = 0;                          // in cash from the safe
    ReactiveProperty<bool> IsAvailable;    // the player can afford it
    ReactiveProperty<bool> IsAsking;       // asks whether he really wants an expensive item
    ReactiveProperty<bool> IsLook;         // it can be looked at on the stand first
    ActionCommand Take;
    ActionCommand Try;
};
struct ShopGoodsViewModel : ScreenViewModelBase {
    NotifyCommand<bool> Opened;                                         // false: left for another tab
    ReactiveCollection<std::shared_ptr<ShopClothesTabViewModel>> Tabs;  // one for each hero, or none
    ReactiveCollection<std::shared_ptr<ShopGoodsItemViewModel>> Items;
};

struct ShopScreenViewModel : ScreenViewModelBase {
    ReactiveCollection<std::shared_ptr<ShopTabViewModel>> Tabs;
    ReactiveProperty<Sprite> BackgroundSprite;
    ReactiveProperty<Color> TabBackgroundColor;
    OrderedMap<ShopTabType, IShopWrapper*> TabWrappers;  // filled by the view
    NotifyCommand<ShopTabType> OpenTab;
    NotifyCommand<int> StepTab;  // 1: the next tab to the right, -1: to the left
    std::shared_ptr<game::ShopCurrencyViewModel> ShopCurrencyViewModel = MakeShared<game::ShopCurrencyViewModel>();
    std::shared_ptr<game::ShopClothesViewModel> ShopClothesViewModel = MakeShared<game::ShopClothesViewModel>();
    std::shared_ptr<game::ShopConsumablesViewModel> ShopConsumablesViewModel =
        MakeShared<game::ShopConsumablesViewModel>();
    std::shared_ptr<ShopGoodsViewModel> ShopTeamViewModel = MakeShared<ShopGoodsViewModel>();
    std::shared_ptr<ShopGoodsViewModel> ShopOffersViewModel = MakeShared<ShopGoodsViewModel>();
};

}  // namespace game
