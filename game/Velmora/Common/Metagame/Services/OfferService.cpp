/*
 * Sells offers: checks whether one can be paid for, takes the price, grants the content and marks
 * the offer as accepted. A Game and an OfferSet built over the same state work together in a
 * purchase, so one save holds the payment, the goods and the acceptance. Content comes from a
 * content pack, which is dropped with the default random service.
 */
#include "game/Velmora/Common/Metagame/Services/OfferService.h"

#include <exception>

#include "game/DefaultUtils/DebugLogs/DevLogs.h"
#include "game/Features/ResourceFlow/ResourceFlowEvent.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/IOfferConfiguration.h"
#include "game/Velmora/Common/Metagame/Entities/ContentPack.h"
#include "game/Velmora/Common/Metagame/Entities/Game.h"
#include "game/Velmora/Common/Metagame/Entities/IPriceModel.h"
#include "game/Velmora/Common/Metagame/Entities/OfferSet.h"
#include "game/Velmora/Common/Metagame/Entities/Purchase.h"
#include "game/Velmora/Common/Metagame/Services/IContentService.h"
#include "game/Velmora/Common/Metagame/Services/IGameStateStorage.h"
#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"
#include "game/Velmora/Common/Metagame/Utils/RandomServiceProvider.h"

namespace game {

BINDING(OfferService) { builder.Bind<IOfferService, OfferService>(); }

OfferService::OfferService(IGameStateStorage* gameStateStorage, IContentService* contentService,
                           IPriceModel* priceModel, IOfferConfiguration* offerConfiguration,
                           IContentPackConfiguration* contentPackConfiguration, IDateTimeProvider* dateTimeProvider)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _contentService(AssertUtils::NotNull(contentService, "contentService")),
      _priceModel(AssertUtils::NotNull(priceModel, "priceModel")),
      _offerConfiguration(AssertUtils::NotNull(offerConfiguration, "offerConfiguration")),
      _contentPackConfiguration(AssertUtils::NotNull(contentPackConfiguration, "contentPackConfiguration")),
      _dateTimeProvider(AssertUtils::NotNull(dateTimeProvider, "dateTimeProvider")) {}

OfferSet OfferService::OffersOf(const Game& game) const {
    return {{game.State(), &game.State()->OfferSet}, &_offerConfiguration, &_dateTimeProvider};
}

std::vector<ContentItem> OfferService::Drop(ContentPackId contentPackId) const {
    return ContentPack(contentPackId, &_contentPackConfiguration, RandomServiceProvider::GetDefault()).DropContent();
}

bool OfferService::CanBuy(OfferId offerId) {
    Game game(_gameStateStorage.Get());
    std::optional<Offer> offer = OffersOf(game).Find(offerId);
    // An id that finds no offer gives false, before any price is looked at.
    return offer && _priceModel.CanPayPrice(game.Inventory(), *offer->Price());
}

void OfferService::Buy(OfferId offerId) {
    Game game(_gameStateStorage.Get());
    OfferSet offers = OffersOf(game);
    Offer offer = offers.Get(offerId);
    // The grant is passed in as a callback, to be run as part of the purchase. If an exception
    // leaves this call, the offer is neither accepted nor saved.
    Purchase(_priceModel, game.Inventory(), *offer.Price(), [&] {
        Grant(game, Drop(offer.ContentPackId()), {ResourceFlowEvent::BuyCashOffer, std::string(*offerId.Value())});
    });
    offers.Accept(offerId);
    _gameStateStorage.Save(game.State());
}

// Grants as much as it can. With three items of which the second fails, the first and third are
// kept, the failure is logged and the purchase goes on. If all three fail, the last exception is
// thrown on to the caller.
void OfferService::Grant(Game& game, const std::vector<ContentItem>& items, const ResourceTransactionData& data) {
    // An empty pack counts as granted: there is no failure to rethrow, and rethrowing a null
    // exception_ptr is undefined.
    bool isAnyGranted = items.empty();
    std::exception_ptr failure;
    for (const ContentItem& item : items) {
        try {
            _contentService.ApplyContent(game, item.Content, data);
            isAnyGranted = true;
        } catch (const std::exception&) {
            // Replaces an earlier failure, so only the last one is logged or rethrown.
            failure = std::current_exception();
        }
    }
    if (!isAnyGranted) std::rethrow_exception(failure);
    if (failure) DevLogs::LogException(failure);
}

bool OfferService::IsBought(OfferId offerId) { return OffersOf(Game(_gameStateStorage.Get())).IsAccepted(offerId); }

// Drops the pack anew for each call and grants nothing.
std::vector<ContentItem> OfferService::GetContent(OfferId offerId) {
    AssertUtils::NotEmpty(offerId, "offerId");
    return Drop(_offerConfiguration.GetContentPack(offerId));
}

}  // namespace game
