#include "game/GameServices/GameConfigProvider.h"

#include <tuple>

#include "game/DefaultUtils/DebugLogs/DevLogs.h"
#include "game/GameServices/IGameConfigModifier.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Services/ConfigProvider/ConfigProviderService.h"
#include "game/Services/Firebase/IRemoteDataService.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"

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
