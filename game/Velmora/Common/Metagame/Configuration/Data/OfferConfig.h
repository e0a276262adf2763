#pragma once
#include <memory>

#include "game/Velmora/Common/Metagame/Configuration/Data/ListScriptableObject.h"
#include "game/Velmora/Common/Metagame/Core/IPrice.h"
#include "game/Velmora/Common/Metagame/Core/Ids.h"

namespace game {

struct OfferConfig {
    OfferId Id;
    bool IsConstant = false;  // always there; others are given first
    game::ContentPackId ContentPackId;
    std::shared_ptr<IPrice> Price;

    DESCRIBED(OfferConfig)
};
struct OfferSetConfig : ListScriptableObject<OfferConfig> {
    DESCRIBED(OfferSetConfig)
};

}  // namespace game
