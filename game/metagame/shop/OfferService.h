#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/shop/IOfferService.h"

namespace game {
using namespace engine;

class Game;
class IContentPackConfiguration;
class IContentService;
class IDateTimeProvider;
class IGameStateStorage;
class IOfferConfiguration;
class IPriceModel;
class OfferSet;
struct ContentPackId;
struct ResourceTransactionData;

class OfferService final : public Implements<IOfferService> {
public:
    OfferService(IGameStateStorage* gameStateStorage, IContentService* contentService, IPriceModel* priceModel,
                 IOfferConfiguration* offerConfiguration, IContentPackConfiguration* contentPackConfiguration,
                 IDateTimeProvider* dateTimeProvider);

    bool CanBuy(OfferId offerId) override;
    void Buy(OfferId offerId) override;
    bool IsBought(OfferId offerId) override;
    std::vector<ContentItem> GetContent(OfferId offerId) override;

private:
    OfferSet OffersOf(const Game& game) const;
    std::vector<ContentItem> Drop(ContentPackId contentPackId) const;
    /// Skips items that can't be granted; an error if none can.
    void Grant(Game& game, const std::vector<ContentItem>& items, const ResourceTransactionData& data);

    IGameStateStorage& _gameStateStorage;
    IContentService& _contentService;
    IPriceModel& _priceModel;
    IOfferConfiguration& _offerConfiguration;
    IContentPackConfiguration& _contentPackConfiguration;
    IDateTimeProvider& _dateTimeProvider;
};

}  // namespace game
