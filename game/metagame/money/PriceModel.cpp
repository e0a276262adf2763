/*
 * Pays prices from an inventory and gives them back, one resource at a time through the resource
 * model. A PriceValidator judges the whole price before the first resource is taken, so a refused
 * price leaves the inventory's amounts as they were.
 */
#include "game/metagame/money/PriceModel.h"

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/money/IResourceModel.h"
#include "game/metagame/money/PriceValidator.h"

namespace game {

BINDING(PriceModel) { builder.Bind<IPriceModel, PriceModel>(); }

PriceModel::PriceModel(IResourceModel* resourceModel)
    : _resourceModel(AssertUtils::NotNull(resourceModel, "resourceModel")) {}

void PriceModel::PayPrice(Inventory& inventory, const IPrice& price) {
    // Must come before the loop: if the second of two resources is short, the first must not have
    // been taken already.
    if (!CanPayPrice(inventory, price)) throw InvalidOperationError("Can't pay provided price now");
    auto* asked = dynamic_cast<const ResourcePrice*>(&price);
    if (asked == nullptr) throw InvalidOperationError("Only price in resources can be provided");
    for (const auto& resource : asked->Resources) _resourceModel.TakeResource(inventory, *resource);
}

bool PriceModel::CanPayPrice(Inventory& inventory, const IPrice& price) {
    return PriceValidator(&inventory, &_resourceModel).CanPayPrice(price).ResponseState == ResponseState::Success;
}

PayResponse PriceModel::TryPayPrice(Inventory& inventory, const IPrice& price) {
    PayResponse response = PriceValidator(&inventory, &_resourceModel).CanPayPrice(price);
    if (response.ResponseState != ResponseState::Success) return response;
    // A price of another kind that the validator accepts succeeds with nothing taken; PayPrice
    // would throw on it.
    if (dynamic_cast<const ResourcePrice*>(&price) != nullptr) PayPrice(inventory, price);
    return response;
}

void PriceModel::ReturnPrice(Inventory& inventory, const IPrice& price) {
    auto* paid = dynamic_cast<const ResourcePrice*>(&price);
    // Nothing was taken for other kinds of price, so there is nothing to give back.
    if (paid == nullptr) return;
    for (const auto& resource : paid->Resources) _resourceModel.ReturnResource(inventory, *resource);
}

}  // namespace game
