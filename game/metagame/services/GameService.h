/*
 * Declares the service that creates the saved game and returns it. Its collaborators are kept as
 * references for its whole life, and the saved state itself stays in the storage, so the service
 * holds no copy that could fall behind.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/services/IGameService.h"

namespace game {

class IContentPackConfiguration;
class IContentService;
class IDateTimeProvider;
class IDefaultUnitInventoryConfiguration;
class IGameConfiguration;
class IGameStateStorage;

class GameService final : public Implements<IGameService> {
public:
    GameService(IGameStateStorage* gameStateStorage, IContentService* contentService,
                IGameConfiguration* gameConfiguration, IContentPackConfiguration* contentPackConfiguration,
                IDefaultUnitInventoryConfiguration* defaultUnitInventoryConfiguration,
                IDateTimeProvider* dateTimeProvider);

    bool IsGameCreated() override;
    Game CreateGame(const CreateGameData& data) override;
    Game Get() override;

private:
    // Expects the game's state to be in the storage already, which is why CreateGame saves before
    // calling it.
    void GrantInitialPack(Game& game);

    IGameStateStorage& _gameStateStorage;
    IContentService& _contentService;
    IGameConfiguration& _gameConfiguration;
    IContentPackConfiguration& _contentPackConfiguration;
    IDefaultUnitInventoryConfiguration& _defaultUnitInventoryConfiguration;
    IDateTimeProvider& _dateTimeProvider;
};

}  // namespace game
