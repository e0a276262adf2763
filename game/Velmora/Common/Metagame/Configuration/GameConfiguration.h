/*
 * Declares the config-backed implementation of IGameConfiguration.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/Velmora/Common/Metagame/Configuration/ConfigurationReader.h"
#include "game/Velmora/Common/Metagame/Configuration/IGameConfiguration.h"

namespace game {

// ConfigurationReader is a private base, so callers see the interface but cannot reach the config
// through this class.
class GameConfiguration final : public Implements<IGameConfiguration>, ConfigurationReader {
public:
    explicit GameConfiguration(IGameConfigProvider* gameConfigProvider) : ConfigurationReader(gameConfigProvider) {}

    ContentPackId GetInitialContentPack() const override;
};

}  // namespace game
