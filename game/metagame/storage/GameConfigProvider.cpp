#include "game/metagame/storage/GameConfigProvider.h"

#include <tuple>

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/log/DevLogs.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/storage/IGameConfigModifier.h"
#include "game/metagame/storage/IRemoteDataService.h"

namespace game {

BINDING(GameConfigProvider) { builder.BindInterfacesTo<GameConfigProvider>(); }

GameConfigProvider::GameConfigProvider(IConfigProviderService* configProviderService,
                                       IGameConfigModifier* gameConfigModifier, IRemoteDataService* remoteDataService)
    : _configProviderService(AssertUtils::NotNull(configProviderService, "configProviderService")),
      _gameConfigModifier(AssertUtils::NotNull(gameConfigModifier, "gameConfigModifier")),
      _remoteDataService(AssertUtils::NotNull(remoteDataService, "remoteDataService")) {}

GameConfig* GameConfigProvider::Load() {
    auto* authored = _configProviderService.Get<GameConfig>();
    if (!_remoteDataService.IsLoadingFinished()) {
        DevLogs::LogError("GameConfig has not yet loaded.");
        return authored;
    }
    std::tie(_gameConfig, _isRemoteVersion) = _gameConfigModifier.Modify(authored);
    return _gameConfig;
}

const std::string& GameConfigProvider::GetVersion() { return Get()->Version; }

}  // namespace game
