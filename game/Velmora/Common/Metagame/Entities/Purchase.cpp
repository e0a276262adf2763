/*
 * Takes payment before handing over the goods.
 */
#include "game/Velmora/Common/Metagame/Entities/Purchase.h"

#include "game/Velmora/Common/Metagame/Core/IPrice.h"
#include "game/Velmora/Common/Metagame/Entities/IPriceModel.h"

namespace game {

void Purchase(IPriceModel& priceModel, Inventory& inventory, const IPrice& price, const std::function<void()>& give) {
    // Payment stays outside the try block, so a failing PayPrice is not followed by a refund.
    if (!price.IsZero()) priceModel.PayPrice(inventory, price);
    try {
        give();
    } catch (...) {
        priceModel.ReturnPrice(inventory, price);
        throw;
    }
}

}  // namespace game
