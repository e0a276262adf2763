/*
 * Serves the initial content pack out of the game config; ConfigurationReader is a private base,
 * so users can't reach Config() through this class.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/configuration/IGameConfiguration.h"

namespace game {

class GameConfiguration final : public Implements<IGameConfiguration>, ConfigurationReader {
public:
    explicit GameConfiguration(IGameConfigProvider* gameConfigProvider) : ConfigurationReader(gameConfigProvider) {}

    ContentPackId GetInitialContentPack() const override;
};

}  // namespace game
