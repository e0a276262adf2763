/*
 * Takes the price before calling give, so an error in PayPrice goes straight to the caller, with
 * nothing given and nothing to return.
 */
#include "game/metagame/money/Purchase.h"

#include "game/metagame/core/IPrice.h"
#include "game/metagame/money/IPriceModel.h"

namespace game {

void Purchase(IPriceModel& priceModel, Inventory& inventory, const IPrice& price, const std::function<void()>& give) {
    if (!price.IsZero()) priceModel.PayPrice(inventory, price);
    try {
        give();
    } catch (...) {
        priceModel.ReturnPrice(inventory, price);
        throw;
    }
}

}  // namespace game
