#pragma once
#include <functional>

namespace game {

class Inventory;
class IPrice;
class IPriceModel;

/// Pays, then gives. If giving fails, the player gets the money back, unless he has the goods all the same: a listener
/// may have failed after that. An error reaches the caller in any case.
void Purchase(IPriceModel& priceModel, Inventory& inventory, const IPrice& price, const std::function<void()>& give,
              const std::function<bool()>& isGiven);

}  // namespace game
