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

/// Makes the saved game, and hands it out.
class IGameService {
public:
    virtual ~IGameService() = default;
    virtual bool IsGameCreated() = 0;
    virtual Game CreateGame(const CreateGameData& data) = 0;
    virtual Game Get() = 0;  // an error when there is none
};

}  // namespace game
