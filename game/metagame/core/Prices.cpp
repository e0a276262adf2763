/*
 * Describes the price types and makes the shared zero price on first use.
 */
#include "game/metagame/core/Prices.h"

namespace game {

DESCRIBE(FreePrice)
DESCRIBE(ResourcePrice, Resources)

const std::shared_ptr<ResourcePrice>& ResourcePrice::Zero() {
    // One mutable instance for every caller: a resource added to it would end IsZero() for all of
    // them.
    static const auto zero = std::make_shared<ResourcePrice>();
    return zero;
}

}  // namespace game
