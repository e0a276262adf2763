#include "game/metagame/shop/Offer.h"

#include "game/common/AssertUtils.h"
#include "game/metagame/shop/IOfferConfiguration.h"
#include "game/metagame/state/OfferStates.h"

namespace game {

namespace {

constexpr TimeSpan Forever = TimeSpan::FromSeconds(36500.0 * 24 * 60 * 60);

std::shared_ptr<OfferState> StateOf(OfferId id) {
    auto state = std::make_shared<OfferState>();
    state->Id = id;
    return state;
}

}  // namespace

Offer::Offer(std::shared_ptr<OfferState> state, const IOfferConfiguration* offerConfiguration,
             const IDateTimeProvider* dateTimeProvider)
    : _state(AssertUtils::NotNull(state, "state")),
      _offerConfiguration(AssertUtils::NotNull(offerConfiguration, "offerConfiguration")),
      _timer({_state, &_state->Timer}, dateTimeProvider) {}

Offer::Offer(OfferId id, const IOfferConfiguration* offerConfiguration, const IDateTimeProvider* dateTimeProvider)
    : Offer(StateOf(id), offerConfiguration, dateTimeProvider) {
    _timer.Start(Forever);
}

OfferId Offer::Id() const { return _state->Id; }
std::shared_ptr<IPrice> Offer::Price() const { return _offerConfiguration.GetPrice(Id()); }
ContentPackId Offer::ContentPackId() const { return _offerConfiguration.GetContentPack(Id()); }
bool Offer::IsForciblyShown() const { return _state->IsForciblyShown; }
void Offer::MarkForciblyShown() { _state->IsForciblyShown = true; }

}  // namespace game
