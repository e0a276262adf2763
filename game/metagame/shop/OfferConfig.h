#pragma once
#include <memory>

#include "game/common/Ids.h"
#include "game/metagame/configuration/data/ListScriptableObject.h"
#include "game/metagame/core/IPrice.h"

namespace game {

struct OfferConfig {
    OfferId Id;
    bool IsConstant = false;  // always available; others must be granted first
    game::ContentPackId ContentPackId;
    std::shared_ptr<IPrice> Price;

    DESCRIBED(OfferConfig)
};
struct OfferSetConfig : ListScriptableObject<OfferConfig> {
    DESCRIBED(OfferSetConfig)
};

}  // namespace game
