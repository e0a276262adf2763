#pragma once
#include <vector>

#include "game/metagame/shop/ShopProduct.h"

namespace game {

class IShopService {
public:
    virtual ~IShopService() = default;
    virtual std::vector<ShopProduct> GetProducts() = 0;  // in the order of the shop
};

}  // namespace game
