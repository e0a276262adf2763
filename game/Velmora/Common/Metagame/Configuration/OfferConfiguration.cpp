/*
 * Resolves an offer id to the properties of its config entry. Every getter does its own
 * GetOfferConfig lookup.
 */
#include "game/Velmora/Common/Metagame/Configuration/OfferConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/OfferConfig.h"

namespace game {

BINDING(OfferConfiguration) { builder.BindInterfacesTo<OfferConfiguration>(); }

bool OfferConfiguration::IsConstant(OfferId offerId) const { return Config().GetOfferConfig(offerId).IsConstant; }
// The caller shares ownership of the price object with the config entry, so changing it would
// change the offer for everyone.
std::shared_ptr<IPrice> OfferConfiguration::GetPrice(OfferId offerId) const {
    return Config().GetOfferConfig(offerId).Price;
}
ContentPackId OfferConfiguration::GetContentPack(OfferId offerId) const {
    return Config().GetOfferConfig(offerId).ContentPackId;
}

}  // namespace game
