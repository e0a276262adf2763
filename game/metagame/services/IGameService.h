#pragma once
#include <optional>
#include <string>

#include "game/metagame/core/ApplicationStoreName.h"
#include "game/metagame/entities/Game.h"

namespace game {

struct CreateGameData {
    std::string Nickname;  // not kept
    std::string DeviceId;
    ApplicationStoreName ApplicationStore = ApplicationStoreName::Apple;
    std::string ClientVersion;
};

/// Creates the saved game and gives access to it.
class IGameService {
public:
    virtual ~IGameService() = default;
    virtual bool IsGameCreated() = 0;
    virtual Game CreateGame(const CreateGameData& data) = 0;
    virtual Game Get() = 0;  // an error if there is none
};

}  // namespace game
