#pragma once
#include "game/Velmora/Common/Metagame/Configuration/Data/ListScriptableObject.h"
#include "game/Velmora/Common/Metagame/Core/Ids.h"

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
