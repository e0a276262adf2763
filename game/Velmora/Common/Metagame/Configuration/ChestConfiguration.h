#pragma once
#include "engine/container/Implements.h"
#include "game/Velmora/Common/Metagame/Configuration/ConfigurationReader.h"
#include "game/Velmora/Common/Metagame/Configuration/IChestConfiguration.h"

namespace game {

class ChestConfiguration final : public Implements<IChestConfiguration>, ConfigurationReader {
public:
    explicit ChestConfiguration(IGameConfigProvider* gameConfigProvider) : ConfigurationReader(gameConfigProvider) {}

    ContentPackId GetContentPack(ChestId chestId) const override;
};

}  // namespace game
