#pragma once
#include "game/common/Ids.h"

namespace game {

class IChestConfiguration {
public:
    virtual ~IChestConfiguration() = default;
    virtual ContentPackId GetContentPack(ChestId chestId) const = 0;
};

}  // namespace game
