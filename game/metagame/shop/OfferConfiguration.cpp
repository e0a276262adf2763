#include "game/metagame/shop/OfferConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/shop/OfferConfig.h"

namespace game {

BINDING(OfferConfiguration) { builder.BindInterfacesTo<OfferConfiguration>(); }

bool OfferConfiguration::IsConstant(OfferId offerId) const { return Config().GetOfferConfig(offerId).IsConstant; }
std::shared_ptr<IPrice> OfferConfiguration::GetPrice(OfferId offerId) const {
    return Config().GetOfferConfig(offerId).Price;
}
ContentPackId OfferConfiguration::GetContentPack(OfferId offerId) const {
    return Config().GetOfferConfig(offerId).ContentPackId;
}

}  // namespace game
