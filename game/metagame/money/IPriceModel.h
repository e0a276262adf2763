#pragma once
#include "game/metagame/money/PayResponse.h"

namespace game {

class Inventory;
class IPrice;

/// Pays a price in full or not at all. The caller saves.
class IPriceModel {
public:
    virtual ~IPriceModel() = default;
    virtual void PayPrice(Inventory& inventory, const IPrice& price) = 0;  // an error if it's free or can't be paid
    virtual bool CanPayPrice(Inventory& inventory, const IPrice& price) = 0;
    virtual PayResponse TryPayPrice(Inventory& inventory, const IPrice& price) = 0;
    /// For callers that can't deliver what was paid for.
    virtual void ReturnPrice(Inventory& inventory, const IPrice& price) = 0;
};

}  // namespace game
