/*
 * Declares the converter from prices to cash amounts; it has no fields and changes no price.
 */
#pragma once
#include "game/metagame/money/IPriceConverter.h"

namespace game {

class PriceConverter final : public IPriceConverter {
public:
    bool TryToCash(const IPrice* price, int& amount) const override;
    bool TryToSafeCash(const IPrice* price, int& amount) const override;
};

}  // namespace game
