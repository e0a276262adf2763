#pragma once
#include "game/metagame/money/PayResponse.h"

namespace game {

class Inventory;
class IPrice;
class IResourceModel;

/// Says whether an inventory can pay a price and, if not, what it lacks.
class PriceValidator {
public:
    PriceValidator(Inventory* inventory, IResourceModel* resourceModel);
    PayResponse CanPayPrice(const IPrice& price) const;

private:
    Inventory& _inventory;
    IResourceModel& _resourceModel;
};

}  // namespace game
