#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/IGameConfigProvider.h"
#include "game/metagame/storage/IGameConfigVersionProvider.h"

namespace game {
using namespace engine;

class IConfigProviderService;
class IGameConfigModifier;
class IRemoteDataService;

/// The authored configuration; once the remote values have loaded, a copy that includes them.
class GameConfigProvider final : public Implements<IGameConfigProvider, IGameConfigVersionProvider> {
public:
    GameConfigProvider(IConfigProviderService* configProviderService, IGameConfigModifier* gameConfigModifier,
                       IRemoteDataService* remoteDataService);

    GameConfig* Get() override { return _gameConfig != nullptr ? _gameConfig : Load(); }
    bool IsRemoteVersion() const override { return _isRemoteVersion; }
    const std::string& GetVersion() override;

private:
    GameConfig* Load();

    IConfigProviderService& _configProviderService;
    IGameConfigModifier& _gameConfigModifier;
    IRemoteDataService& _remoteDataService;
    GameConfig* _gameConfig = nullptr;
    bool _isRemoteVersion = false;
};

}  // namespace game
