/*
 * Declares paying and returning prices for an inventory that the caller passes in, so one instance
 * can serve different inventories.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/money/IPriceModel.h"

namespace game {
using namespace engine;

class IResourceModel;

class PriceModel final : public Implements<IPriceModel> {
public:
    explicit PriceModel(IResourceModel* resourceModel);

    void PayPrice(Inventory& inventory, const IPrice& price) override;
    bool CanPayPrice(Inventory& inventory, const IPrice& price) override;
    PayResponse TryPayPrice(Inventory& inventory, const IPrice& price) override;
    void ReturnPrice(Inventory& inventory, const IPrice& price) override;

private:
    // Not owned, so it must outlive this object. The constructor rejects null.
    IResourceModel& _resourceModel;
};

}  // namespace game
