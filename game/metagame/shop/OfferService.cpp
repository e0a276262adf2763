#include "game/metagame/shop/OfferService.h"

#include <exception>

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/log/DevLogs.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/IPriceModel.h"
#include "game/metagame/money/Purchase.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/ContentPack.h"
#include "game/metagame/shop/IContentService.h"
#include "game/metagame/shop/IOfferConfiguration.h"
#include "game/metagame/shop/OfferSet.h"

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
    return offer && _priceModel.CanPayPrice(game.Inventory(), *offer->Price());
}

void OfferService::Buy(OfferId offerId) {
    Game game(_gameStateStorage.Get());
    OfferSet offers = OffersOf(game);
    Offer offer = offers.Get(offerId);
    if (dynamic_cast<const ResourcePrice*>(offer.Price().get()) == nullptr) {
        throw InvalidOperationError("Only price in resources can be provided");
    }
    Purchase(_priceModel, game.Inventory(), *offer.Price(), [&] {
        Grant(game, Drop(offer.ContentPackId()), {ResourceFlowEvent::BuyCashOffer, std::string(*offerId.Value())});
    });
    offers.Accept(offerId);
    _gameStateStorage.Save(game.State());
}

void OfferService::Grant(Game& game, const std::vector<ContentItem>& items, const ResourceTransactionData& data) {
    bool isAnyGranted = items.empty();
    std::exception_ptr failure;
    for (const ContentItem& item : items) {
        try {
            _contentService.ApplyContent(game, item.Content, data);
            isAnyGranted = true;
        } catch (const std::exception&) {
            failure = std::current_exception();
        }
    }
    if (!isAnyGranted) std::rethrow_exception(failure);
    if (failure) DevLogs::LogException(failure);
}

bool OfferService::IsBought(OfferId offerId) { return OffersOf(Game(_gameStateStorage.Get())).IsAccepted(offerId); }

std::vector<ContentItem> OfferService::GetContent(OfferId offerId) {
    AssertUtils::NotEmpty(offerId, "offerId");
    return Drop(_offerConfiguration.GetContentPack(offerId));
}

}  // namespace game
