/*
 * Exposes two shop ad settings, an offer id and a cooldown in minutes, through an interface, using
 * the config access that the ConfigurationReader base provides.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/shop/IShopAdsConfiguration.h"

namespace game {

class ShopAdsConfiguration final : public Implements<IShopAdsConfiguration>, ConfigurationReader {
public:
    explicit ShopAdsConfiguration(IGameConfigProvider* gameConfigProvider) : ConfigurationReader(gameConfigProvider) {}

    game::OfferId OfferId() const override;
    int CooldownMinutes() const override;
};

}  // namespace game
