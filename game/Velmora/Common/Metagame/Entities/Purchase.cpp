#include "game/Velmora/Common/Metagame/Entities/Purchase.h"

#include "game/Velmora/Common/Metagame/Core/IPrice.h"
#include "game/Velmora/Common/Metagame/Entities/IPriceModel.h"

namespace game {

void Purchase(IPriceModel& priceModel, Inventory& inventory, const IPrice& price, const std::function<void()>& give,
              const std::function<bool()>& isGiven) {
    if (!price.IsZero()) priceModel.PayPrice(inventory, price);
    try {
        give();
    } catch (...) {
        if (!isGiven()) priceModel.ReturnPrice(inventory, price);
        throw;
    }
}

}  // namespace game
