#pragma once
#include "game/common/Ids.h"
#include "game/metagame/configuration/data/ListScriptableObject.h"

namespace game {

struct CashIconConfig {
    SpriteAssetId IconId;
    int MinAmount = 0;

    DESCRIBED(CashIconConfig)
};
/// Ascending.
struct CashIconSetConfig : ListScriptableObject<CashIconConfig> {
    DESCRIBED(CashIconSetConfig)
};

}  // namespace game
