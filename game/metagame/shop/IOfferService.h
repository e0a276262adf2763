#pragma once
#include <vector>

namespace game {

struct ContentItem;
struct OfferId;

class IOfferService {
public:
    virtual ~IOfferService() = default;
    virtual bool CanBuy(OfferId offerId) = 0;
    virtual void Buy(OfferId offerId) = 0;  // saves; an error if the player can't pay
    virtual bool IsBought(OfferId offerId) = 0;
    virtual std::vector<ContentItem> GetContent(OfferId offerId) = 0;  // for display: buying draws again
};

}  // namespace game
