/*
 * Declares the lookup from a chest to its content pack.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/shop/IChestConfiguration.h"

namespace game {

// The reader is a private base, so users of this class see only IChestConfiguration.
class ChestConfiguration final : public Implements<IChestConfiguration>, ConfigurationReader {
public:
    explicit ChestConfiguration(IGameConfigProvider* gameConfigProvider) : ConfigurationReader(gameConfigProvider) {}

    ContentPackId GetContentPack(ChestId chestId) const override;
};

}  // namespace game
