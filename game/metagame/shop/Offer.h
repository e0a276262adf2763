#pragma once
#include "game/common/Ids.h"
#include "game/metagame/entities/IHasState.h"
#include "game/metagame/entities/Timer.h"

namespace game {

class IOfferConfiguration;
class IPrice;
struct OfferState;

/// A pack of content for a price.
class Offer final : public IHasState<OfferState> {
public:
    Offer(std::shared_ptr<OfferState> state, const IOfferConfiguration* offerConfiguration,
          const IDateTimeProvider* dateTimeProvider);
    /// An offer that is always available and isn't saved.
    Offer(OfferId id, const IOfferConfiguration* offerConfiguration, const IDateTimeProvider* dateTimeProvider);

    OfferId Id() const;
    std::shared_ptr<IPrice> Price() const;
    game::ContentPackId ContentPackId() const;
    bool IsActive() const { return _timer.IsStarted() && !_timer.IsExpired(); }
    bool IsExpired() const { return _timer.IsExpired(); }
    TimeSpan RemainingTime() const { return _timer.RemainingTime(); }
    bool IsForciblyShown() const;
    void MarkForciblyShown();
    const std::shared_ptr<OfferState>& State() const override { return _state; }

private:
    std::shared_ptr<OfferState> _state;
    const IOfferConfiguration& _offerConfiguration;
    Timer _timer;
};

}  // namespace game
