#pragma once
#include "game/common/Ids.h"

namespace game {

/// The shop's offer for watching an ad.
class IShopAdsConfiguration {
public:
    virtual ~IShopAdsConfiguration() = default;
    virtual game::OfferId OfferId() const = 0;
    virtual int CooldownMinutes() const = 0;
};

}  // namespace game
