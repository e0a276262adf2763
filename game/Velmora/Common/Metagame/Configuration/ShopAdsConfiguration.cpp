/*
 * Reads the offer and the cooldown in minutes for shop ads.
 */
#include "game/Velmora/Common/Metagame/Configuration/ShopAdsConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"

namespace game {

BINDING(ShopAdsConfiguration) { builder.BindInterfacesTo<ShopAdsConfiguration>(); }

// The return type is qualified because this method is itself called OfferId.
game::OfferId ShopAdsConfiguration::OfferId() const { return Config().ShopAdsConfig.Offer; }
int ShopAdsConfiguration::CooldownMinutes() const { return Config().ShopAdsConfig.CooldownMinutes; }

}  // namespace game
