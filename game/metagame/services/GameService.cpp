/*
 * Creates the saved game and opens it for callers. A new game is filled with its creation data and
 * default clothes, handed to the storage, and then given the initial content pack. The order
 * matters, because the grants work on the game that the storage already holds. Later calls wrap
 * the stored state in a Game and fail if there is none.
 */
#include "game/metagame/services/GameService.h"

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/metagame/clothes/IDefaultUnitInventoryConfiguration.h"
#include "game/metagame/configuration/IGameConfiguration.h"
#include "game/metagame/core/IDateTimeProvider.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/ContentPack.h"
#include "game/metagame/shop/IContentService.h"

namespace game {

BINDING(GameService) { builder.Bind<IGameService, GameService>(); }

GameService::GameService(IGameStateStorage* gameStateStorage, IContentService* contentService,
                         IGameConfiguration* gameConfiguration, IContentPackConfiguration* contentPackConfiguration,
                         IDefaultUnitInventoryConfiguration* defaultUnitInventoryConfiguration,
                         IDateTimeProvider* dateTimeProvider)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _contentService(AssertUtils::NotNull(contentService, "contentService")),
      _gameConfiguration(AssertUtils::NotNull(gameConfiguration, "gameConfiguration")),
      _contentPackConfiguration(AssertUtils::NotNull(contentPackConfiguration, "contentPackConfiguration")),
      _defaultUnitInventoryConfiguration(*defaultUnitInventoryConfiguration),
      _dateTimeProvider(AssertUtils::NotNull(dateTimeProvider, "dateTimeProvider")) {}

bool GameService::IsGameCreated() { return _gameStateStorage.IsStateExists(); }

// Builds the state in memory, then saves twice around the grants. If a grant throws, the
// half-filled game is discarded and the caller gets the same exception.
Game GameService::CreateGame(const CreateGameData& data) {
    auto state = std::make_shared<GameState>();
    state->ApplicationStore = data.ApplicationStore;
    state->DeviceId = data.DeviceId;
    state->ClientVersion = data.ClientVersion;
    state->CreatedAt = _dateTimeProvider.UtcNow();
    state->IsNewFeatureScreenShown = true;
    CustomizationInventorySetState& clothes = state->CustomizationInventorySet;
    for (const auto& [type, item] : _defaultUnitInventoryConfiguration.DefaultItems().Items()) {
        // The first default item of a type is worn, and later ones of that type are only owned.
        // With two defaults of one type, EquippedItems gets the first and ObtainedItemSet gets
        // both.
        if (clothes.EquippedItems.Items.Find(type) == nullptr) clothes.EquippedItems.Items[type] = item;
        clothes.ObtainedItemSet.push_back(item);
    }

    // The Game shares this state, so what the pack grants lands in the object saved below.
    Game game(state);
    _gameStateStorage.Save(state);  // grants look up heroes and statistics there
    try {
        GrantInitialPack(game);
    } catch (...) {
        _gameStateStorage.Discard();  // the next start makes a complete one
        throw;
    }
    _gameStateStorage.Save(state);
    return game;
}

// Rolls the pack once with the default random service and grants all its drops in one call,
// recorded as GameStart.
void GameService::GrantInitialPack(Game& game) {
    ContentPack pack(_gameConfiguration.GetInitialContentPack(), &_contentPackConfiguration,
                     RandomServiceProvider::GetDefault());
    std::vector<std::shared_ptr<IContent>> contents;
    for (const ContentItem& item : pack.DropContent()) contents.push_back(item.Content);
    _contentService.ApplyContent(game, contents, {ResourceFlowEvent::GameStart, ""});
}

Game GameService::Get() {
    // Checked first so that callers get a clear error.
    if (!IsGameCreated()) throw InvalidOperationError("The game is not created");
    return Game(_gameStateStorage.Get());
}

}  // namespace game
