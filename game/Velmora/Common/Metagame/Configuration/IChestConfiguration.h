/*
 * Abstracts the lookup from a chest id to its content pack id.
 */
#pragma once
#include "game/Velmora/Common/Metagame/Core/Ids.h"

namespace game {

class IChestConfiguration {
public:
    virtual ~IChestConfiguration() = default;
    virtual ContentPackId GetContentPack(ChestId chestId) const = 0;
};

}  // namespace game
