/*
 * Creates and loads the game through the state storage, which alone decides whether a game exists.
 * CreateGame fills a fresh state from the given data, saves it and wraps the same state in the
 * returned Game.
 */
#include "engine/container/Implements.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Services/IGameService.h"
#include "game/Velmora/Common/Metagame/Services/IGameStateStorage.h"

namespace game {
namespace {

/// Makes an empty saved game.
class EmptyGameService final : public Implements<IGameService> {
public:
    explicit EmptyGameService(IGameStateStorage* storage) : _storage(storage) {}
    bool IsGameCreated() override { return _storage->IsStateExists(); }
    Game CreateGame(const CreateGameData& data) override {
        auto state = std::make_shared<GameState>();
        state->DeviceId = data.DeviceId;
        state->ApplicationStore = data.ApplicationStore;
        state->ClientVersion = data.ClientVersion;
        state->CreatedAt = DateTime::UtcNow();
        // Saved before the game is returned, because IsGameCreated and Get ask only the storage.
        _storage->Save(state);
        return Game(state);
    }
    Game Get() override { return Game(_storage->Get()); }

private:
    IGameStateStorage* _storage;
};

}  // namespace

STAND_IN(GameService) { builder.Bind<IGameService, EmptyGameService>(); }

}  // namespace game
