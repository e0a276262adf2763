#pragma once

namespace game {

class IPrice;

/// The cash part of a price; false and 0 if there is none. Only the first cash entry counts.
class IPriceConverter {
public:
    virtual ~IPriceConverter() = default;
    virtual bool TryToCash(const IPrice* price, int& amount) const = 0;
    virtual bool TryToSafeCash(const IPrice* price, int& amount) const = 0;
};

}  // namespace game
