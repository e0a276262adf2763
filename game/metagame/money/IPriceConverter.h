#pragma once

namespace game {

class IPrice;

/// What of a price is cash; false and 0 when nothing is. Only the first entry of its kind counts.
class IPriceConverter {
public:
    virtual ~IPriceConverter() = default;
    virtual bool TryToCash(const IPrice* price, int& amount) const = 0;
    virtual bool TryToSafeCash(const IPrice* price, int& amount) const = 0;
};

}  // namespace game
