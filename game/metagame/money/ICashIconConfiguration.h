/*
 * Interface for finding the icon that suits a cash amount.
 */
#pragma once
#include "game/common/Ids.h"

namespace game {

class ICashIconConfiguration {
public:
    virtual ~ICashIconConfiguration() = default;
    virtual SpriteAssetId GetCashIcon(float amount) const = 0;
};

}  // namespace game
