/*
 * Plain data that describes the shop: its tabs, their styles, and the goods in several categories.
 * ShopConfig gathers the other structs in vectors and adds two maps from a tab's type to its
 * background. Entries are tied together by enum values instead of pointers: a tab carries its
 * starting ShopTabState, and a ShopTabStyle is labelled with the state it belongs to. Prices and
 * conditions are held through shared_ptr to interfaces.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/ui/Sprite.h"
#include "game/common/Ids.h"
#include "game/metagame/clothes/CustomizationItemType.h"

namespace game {
using namespace engine;

// Forward declarations are enough, as the structs hold these types through shared_ptr, which
// accepts an incomplete type.
class IAvailabilityCondition;
class IPrice;

// ShopScreenView files its content views under these values, so two views that report the same one
// would share a slot, and the later would replace the earlier.
enum class ShopTabType { Offers, Currency, Clothes, Consumables, Vehicles, Team };
DESCRIBE_ENUM(ShopTabType, Offers, Currency, Clothes, Consumables, Vehicles, Team)
enum class ShopTabState { None, Locked, Selected, Available };
DESCRIBE_ENUM(ShopTabState, None, Locked, Selected, Available)
enum class ShopClothesTabType { None, Hair, Torso, Legs, Accessory, Feet, Suit };
DESCRIBE_ENUM(ShopClothesTabType, None, Hair, Torso, Legs, Accessory, Feet, Suit)
enum class ShopClothesItemActionState { None, Selected, Available };
DESCRIBE_ENUM(ShopClothesItemActionState, None, Selected, Available)
enum class ShopCurrencyTabType { None, Cash, Gold };
DESCRIBE_ENUM(ShopCurrencyTabType, None, Cash, Gold)

struct ShopTabStateConfig {
    // ShopTabType has no None, so an entry that sets no type counts as Offers.
    ShopTabType Type = ShopTabType::Offers;
    ShopTabState State = ShopTabState::None;  // at the start
    SpriteAssetId SpriteId;
    LocalizationId LocaleId;

    DESCRIBED(ShopTabStateConfig)
};
struct ShopTabStyle {
    ShopTabState State = ShopTabState::None;
    Sprite BackgroundSprite;
    // Zero is fully transparent, so a style has to set this for its icon to be seen.
    float IconAlpha = 0;

    DESCRIBED(ShopTabStyle)
};
struct ShopCurrencyTabStateConfig {
    ShopCurrencyTabType Type = ShopCurrencyTabType::None;
    ShopTabState State = ShopTabState::None;  // at the start
    SpriteAssetId SpriteId;

    DESCRIBED(ShopCurrencyTabStateConfig)
};
struct ShopCurrencyItemStateConfig {
    // The type is written with its namespace because the member has the same name and would
    // otherwise hide it in this struct.
    game::OfferId OfferId;
    std::shared_ptr<IPrice> Price;
    bool IsBigCash = false;  // comes first
    SpriteAssetId SpriteId;
    Vector2 IconPosition{0};
    Vector2 IconSize{0};

    DESCRIBED(ShopCurrencyItemStateConfig)
};
struct ShopClothesTabStateConfig {
    CustomizationItemType MeshTypes = CustomizationItemType::None;  // flags: the clothes it lists
    ShopClothesTabType Type = ShopClothesTabType::None;
    ShopTabState State = ShopTabState::None;  // at the start
    SpriteAssetId SpriteId;

    DESCRIBED(ShopClothesTabStateConfig)
};
struct ShopClothesItemActionStyle {
    ShopClothesItemActionState State = ShopClothesItemActionState::None;
    Color BadgeColor;
    Sprite BackgroundSprite;
    Vector2 BackgroundSize{0};

    DESCRIBED(ShopClothesItemActionStyle)
};
struct ShopClothesItemLockedStateConfig {
    std::shared_ptr<IAvailabilityCondition> AvailabilityCondition;  // only its type counts
    LocalizationId LocaleId;

    DESCRIBED(ShopClothesItemLockedStateConfig)
};
struct ShopConsumablesItemStateConfig {
    game::WeaponId WeaponId;
    LocalizationId LocaleId;
    SpriteAssetId Icon;
    SpriteAssetId IconMini;
    std::shared_ptr<IPrice> Price;  // only its type counts
    int Damage = 0;                 // as shown on the card
    int Accuracy = 0;               // as shown on the card
    int FireRate = 0;               // as shown on the card
    int CashAmmo = 0;               // rounds for cash
    int AdsAmmo = 0;                // rounds for a watched ad

    DESCRIBED(ShopConsumablesItemStateConfig)
};

/// The shop's contents. Lists are in display order.
struct ShopConfig {
    OrderedMap<ShopTabType, SpriteAssetId> BackgroundSprite;
    OrderedMap<ShopTabType, Color> TabBackgroundColor;
    std::vector<ShopTabStateConfig> TabsState;
    std::vector<ShopTabStyle> TabsStyles;
    std::vector<ShopCurrencyTabStateConfig> CurrencyTabsState;
    std::vector<ShopCurrencyItemStateConfig> CurrencyItemsState;
    int CurrencyAdsCooldown = 0;  // minutes
    std::vector<ShopClothesTabStateConfig> ClothesTabsState;
    // The same struct as in TabsStyles, so both rows of tabs are styled by ShopTabState, each from
    // its own list.
    std::vector<ShopTabStyle> ClothesTabsStyles;
    std::vector<ShopClothesItemActionStyle> ClothesItemsActionStyle;
    std::vector<ShopClothesItemLockedStateConfig> ClothesItemsLockedState;
    float ClothesStandRotationSensitivity = 0;
    std::vector<ShopConsumablesItemStateConfig> ConsumableItemsState;

    DESCRIBED(ShopConfig)
};

}  // namespace game
