/*
 * Picks the icon for a cash amount by walking up the configured tiers until the next minimum is
 * too high.
 */
#include "game/metagame/money/CashIconConfiguration.h"

#include "engine/base/Errors.h"
#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/districts/CashIconConfig.h"

namespace game {

BINDING(CashIconConfiguration) { builder.BindInterfacesTo<CashIconConfiguration>(); }

SpriteAssetId CashIconConfiguration::GetCashIcon(float amount) const {
    const auto& icons = Config().CashIconSet->Items;
    if (icons.empty()) throw InvalidOperationError("Sequence contains no elements");
    // The first tier's minimum is never read, so it also serves smaller amounts. With ascending
    // minimums 0, 100 and 500, an amount of 250 stops at next = 2 and takes item 1.
    std::size_t next = 1;
    while (next < icons.size() && amount >= static_cast<float>(icons[next].MinAmount)) ++next;
    return icons[next - 1].IconId;
}

}  // namespace game
