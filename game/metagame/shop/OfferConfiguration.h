#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/shop/IOfferConfiguration.h"

namespace game {

class OfferConfiguration final : public Implements<IOfferConfiguration>, ConfigurationReader {
public:
    explicit OfferConfiguration(IGameConfigProvider* gameConfigProvider) : ConfigurationReader(gameConfigProvider) {}

    bool IsConstant(OfferId offerId) const override;
    std::shared_ptr<IPrice> GetPrice(OfferId offerId) const override;
    ContentPackId GetContentPack(OfferId offerId) const override;
};

}  // namespace game
