#pragma once
#include "game/common/AssertUtils.h"
#include "game/metagame/configuration/IGameConfigProvider.h"

namespace game {

/// What the configuration services are made of: a view of the present configuration, kept nowhere.
class ConfigurationReader {
protected:
    explicit ConfigurationReader(IGameConfigProvider* gameConfigProvider)
        : _gameConfigProvider(AssertUtils::NotNull(gameConfigProvider, "gameConfigProvider")) {}
    GameConfig& Config() const { return *_gameConfigProvider.Get(); }

private:
    IGameConfigProvider& _gameConfigProvider;
};

}  // namespace game
