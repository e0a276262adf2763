#pragma once
#include <vector>

#include "game/common/Ids.h"

namespace game {

class IShopConfiguration {
public:
    virtual ~IShopConfiguration() = default;
    virtual std::vector<OfferId> GetAllProducts() const = 0;  // in the order of the shop
};

}  // namespace game
