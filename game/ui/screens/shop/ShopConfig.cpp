/*
 * Names the fields of each config struct that the header marks DESCRIBED. The lists refer to the
 * members by name, so a field that is renamed or removed there has to change here too. IPrice and
 * IAvailabilityCondition, which the header only forward-declares, are complete types here.
 */
#include "game/ui/screens/shop/ShopConfig.h"

#include "game/metagame/clothes/IAvailabilityCondition.h"
#include "game/metagame/core/IPrice.h"

namespace game {

DESCRIBE(ShopTabStateConfig, Type, State, SpriteId, LocaleId)
DESCRIBE(ShopTabStyle, State, BackgroundSprite, IconAlpha)
DESCRIBE(ShopCurrencyTabStateConfig, Type, State, SpriteId)
DESCRIBE(ShopCurrencyItemStateConfig, OfferId, Price, IsBigCash, SpriteId, IconPosition, IconSize)
DESCRIBE(ShopClothesTabStateConfig, MeshTypes, Type, State, SpriteId)
DESCRIBE(ShopClothesItemActionStyle, State, BadgeColor, BackgroundSprite, BackgroundSize)
DESCRIBE(ShopClothesItemLockedStateConfig, AvailabilityCondition, LocaleId)
DESCRIBE(ShopConsumablesItemStateConfig, WeaponId, LocaleId, Icon, IconMini, Price, Damage, Accuracy, FireRate,
         CashAmmo, AdsAmmo)
DESCRIBE(ShopConfig, BackgroundSprite, TabBackgroundColor, TabsState, TabsStyles, CurrencyTabsState, CurrencyItemsState,
         CurrencyAdsCooldown, ClothesTabsState, ClothesTabsStyles, ClothesItemsActionStyle, ClothesItemsLockedState,
         ClothesStandRotationSensitivity, ConsumableItemsState)

}  // namespace game
