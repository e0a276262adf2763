#pragma once
#include "game/metagame/money/PayResponse.h"

namespace game {

class IPrice;

/// Pays from the saved game's inventory. The caller saves.
class IPriceService {
public:
    virtual ~IPriceService() = default;
    virtual PayResponse TryPay(const IPrice& price) = 0;
};

}  // namespace game
