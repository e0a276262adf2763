#pragma once
#include "game/common/Ids.h"
#include "game/metagame/configuration/data/ListScriptableObject.h"

namespace game {

struct CashIconConfig {
    SpriteAssetId IconId;
    int MinAmount = 0;

    DESCRIBED(CashIconConfig)
};
/// Icons for amounts of cash, from small to large.
struct CashIconSetConfig : ListScriptableObject<CashIconConfig> {
    DESCRIBED(CashIconSetConfig)
};

}  // namespace game
