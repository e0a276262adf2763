#include "game/metagame/shop/ShopAdsConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"

namespace game {

BINDING(ShopAdsConfiguration) { builder.BindInterfacesTo<ShopAdsConfiguration>(); }

game::OfferId ShopAdsConfiguration::OfferId() const { return Config().ShopAdsConfig.Offer; }
int ShopAdsConfiguration::CooldownMinutes() const { return Config().ShopAdsConfig.CooldownMinutes; }

}  // namespace game
