/*
 * Checks a price against one inventory without taking anything: a free price passes at once, while
 * a resource price is summed kind by kind and each running sum is put to the resource model.
 */
#include "game/metagame/money/PriceValidator.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"
#include "game/common/AssertUtils.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/money/IResourceModel.h"

namespace game {

PriceValidator::PriceValidator(Inventory* inventory, IResourceModel* resourceModel)
    : _inventory(AssertUtils::NotNull(inventory, "inventory")),
      _resourceModel(AssertUtils::NotNull(resourceModel, "resourceModel")) {}

PayResponse PriceValidator::CanPayPrice(const IPrice& price) const {
    if (dynamic_cast<const FreePrice*>(&price) != nullptr) return {ResponseState::Success, nullptr};
    auto* asked = dynamic_cast<const ResourcePrice*>(&price);
    if (asked == nullptr) {
        throw NotImplementedError("The price type " + ShortNameOf(typeid(price)) + " is not supported");
    }
    // A price may list the same kind twice: then it asks for the sum.
    std::vector<std::shared_ptr<IResource>> sums;
    for (const auto& resource : asked->Resources) {
        auto sum = std::find_if(sums.begin(), sums.end(), [&](const auto& other) { return other->IsMatch(*resource); });
        if (sum == sums.end()) {
            // insert can move the vector's storage, so the iterator is renewed before the check
            // below reads it.
            sum = sums.insert(sum, resource);
        } else {
            *sum = Resource::Add(**sum, *resource);
        }
        // With 100 owned, two entries of one kind, 60 and 50, pass at 60 and fail at 110; the
        // answer then carries the entry of 50.
        if (!_resourceModel.CanTakeResource(_inventory, **sum)) return {ResponseState::NotEnoughResource, resource};
    }
    return {ResponseState::Success, nullptr};
}

}  // namespace game
