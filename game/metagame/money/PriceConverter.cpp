/*
 * Reads the cash or safe cash amount from a price, with one template for both kinds.
 */
#include "game/metagame/money/PriceConverter.h"

#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"

namespace game {

namespace {

template <class Kind> bool TryTo(const IPrice* price, int& amount) {
    auto* resources = dynamic_cast<const ResourcePrice*>(price);
    auto resource = resources == nullptr ? nullptr : resources->FindResource<Kind>();
    // Written on failure too, so the caller never keeps an old value. A null price or one of
    // another kind gives 0 and false.
    amount = resource == nullptr ? 0 : resource->Amount();
    return resource != nullptr;
}

}  // namespace

bool PriceConverter::TryToCash(const IPrice* price, int& amount) const { return TryTo<Cash>(price, amount); }
bool PriceConverter::TryToSafeCash(const IPrice* price, int& amount) const { return TryTo<SafeCash>(price, amount); }

}  // namespace game
