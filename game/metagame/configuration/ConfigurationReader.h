#pragma once
#include "game/common/AssertUtils.h"
#include "game/metagame/configuration/IGameConfigProvider.h"

namespace game {

/// Base of the configuration services: reads the current configuration and keeps nothing from it.
class ConfigurationReader {
protected:
    explicit ConfigurationReader(IGameConfigProvider* gameConfigProvider)
        : _gameConfigProvider(AssertUtils::NotNull(gameConfigProvider, "gameConfigProvider")) {}
    GameConfig& Config() const { return *_gameConfigProvider.Get(); }

private:
    IGameConfigProvider& _gameConfigProvider;
};

}  // namespace game
