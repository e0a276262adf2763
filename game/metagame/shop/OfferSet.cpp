#include "game/metagame/shop/OfferSet.h"

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/metagame/core/IDateTimeProvider.h"
#include "game/metagame/shop/IOfferConfiguration.h"
#include "game/metagame/state/OfferStates.h"

namespace game {

OfferSet::OfferSet(std::shared_ptr<OfferSetState> state, const IOfferConfiguration* offerConfiguration,
                   const IDateTimeProvider* dateTimeProvider)
    : _state(AssertUtils::NotNull(state, "state")),
      _offerConfiguration(AssertUtils::NotNull(offerConfiguration, "offerConfiguration")),
      _dateTimeProvider(AssertUtils::NotNull(dateTimeProvider, "dateTimeProvider")) {}

std::optional<Offer> OfferSet::Find(OfferId offerId) const {
    AssertUtils::NotEmpty(offerId, "offerId");
    if (_offerConfiguration.IsConstant(offerId)) return Offer(offerId, &_offerConfiguration, &_dateTimeProvider);
    for (const auto& state : _state->Offers) {
        if (state->Id == offerId) return Offer(state, &_offerConfiguration, &_dateTimeProvider);
    }
    return std::nullopt;
}

Offer OfferSet::Get(OfferId offerId) const {
    if (std::optional<Offer> offer = Find(offerId)) return *offer;
    throw InvalidOperationError(Format("Can't find offer with id {0}", *offerId.Value()));
}

bool OfferSet::Add(const Offer& offer) {
    if (HasOffer(offer.Id())) return false;
    _state->Offers.push_back(offer.State());
    return true;
}

void OfferSet::Accept(OfferId offerId) {
    if (!HasOffer(offerId)) return;
    OfferSetState::LogEntry& entry = _state->AcceptLog[offerId];
    ++entry.Count;
    entry.LastTimestamp = _dateTimeProvider.UtcNow();
}

bool OfferSet::IsAccepted(OfferId offerId) const {
    AssertUtils::NotEmpty(offerId, "offerId");
    return _state->AcceptLog.Find(offerId) != nullptr;
}

}  // namespace game
