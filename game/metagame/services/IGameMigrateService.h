#pragma once
#include <memory>

namespace game {

struct GameState;

/// Brings an old saved game up to date.
class IGameMigrateService {
public:
    virtual ~IGameMigrateService() = default;
    virtual void Migrate(const std::shared_ptr<GameState>& gameState) = 0;
};

}  // namespace game
