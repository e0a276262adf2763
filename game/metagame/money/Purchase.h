#pragma once
#include <functional>

namespace game {

class Inventory;
class IPrice;
class IPriceModel;

/// Pays, then gives. If giving fails, the player gets the money back and the caller the error.
void Purchase(IPriceModel& priceModel, Inventory& inventory, const IPrice& price, const std::function<void()>& give);

}  // namespace game
