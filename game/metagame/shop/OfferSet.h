#pragma once
#include <optional>

#include "game/metagame/shop/Offer.h"

namespace game {

struct OfferSetState;

/// The player's offers, including those that everybody always has.
class OfferSet {
public:
    OfferSet(std::shared_ptr<OfferSetState> state, const IOfferConfiguration* offerConfiguration,
             const IDateTimeProvider* dateTimeProvider);

    std::optional<Offer> Find(OfferId offerId) const;
    Offer Get(OfferId offerId) const;  // an error if there is none
    bool HasOffer(OfferId offerId) const { return Find(offerId).has_value(); }
    bool Add(const Offer& offer);  // false if it is already there
    void Accept(OfferId offerId);
    bool IsAccepted(OfferId offerId) const;

private:
    std::shared_ptr<OfferSetState> _state;
    const IOfferConfiguration& _offerConfiguration;
    const IDateTimeProvider& _dateTimeProvider;
};

}  // namespace game
