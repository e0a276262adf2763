/*
 * Reads the amount from content that holds cash or safe cash, with one template for both kinds.
 */
#include "game/metagame/money/ContentConverter.h"

#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"

namespace game {

namespace {

template <class Kind> bool TryTo(const IContent* content, int& amount) {
    auto* held = dynamic_cast<const ResourceContent*>(content);
    auto* resource = held == nullptr ? nullptr : dynamic_cast<const Kind*>(held->Resource.get());
    // Written on failure too, so no old value survives. Null content ends here as well, since a
    // dynamic_cast of null gives null.
    amount = resource == nullptr ? 0 : resource->Amount();
    return resource != nullptr;
}

}  // namespace

bool ContentConverter::TryToCash(const IContent* content, int& amount) const { return TryTo<Cash>(content, amount); }
bool ContentConverter::TryToSafeCash(const IContent* content, int& amount) const {
    return TryTo<SafeCash>(content, amount);
}

}  // namespace game
