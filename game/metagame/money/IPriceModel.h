#pragma once
#include "game/metagame/money/PayResponse.h"

namespace game {

class Inventory;
class IPrice;

/// Pays all of a price or nothing. The caller saves.
class IPriceModel {
public:
    virtual ~IPriceModel() = default;
    virtual void PayPrice(Inventory& inventory, const IPrice& price) = 0;  // an error when it can't be paid, or is free
    virtual bool CanPayPrice(Inventory& inventory, const IPrice& price) = 0;
    virtual PayResponse TryPayPrice(Inventory& inventory, const IPrice& price) = 0;
    /// For who can't give what was paid for.
    virtual void ReturnPrice(Inventory& inventory, const IPrice& price) = 0;
};

}  // namespace game
