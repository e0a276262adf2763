#pragma once
#include <memory>

#include "game/common/Ids.h"

namespace game {

class IPrice;

class IOfferConfiguration {
public:
    virtual ~IOfferConfiguration() = default;
    virtual bool IsConstant(OfferId offerId) const = 0;
    virtual std::shared_ptr<IPrice> GetPrice(OfferId offerId) const = 0;
    virtual ContentPackId GetContentPack(OfferId offerId) const = 0;
};

}  // namespace game
