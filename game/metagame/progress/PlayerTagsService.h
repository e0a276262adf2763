/*
 * Declares the service for the player's tags, which keeps no tag data of its own and reads the
 * saved game on every call.
 */
#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/container/Implements.h"
#include "game/metagame/progress/IPlayerTagsService.h"

namespace game {
using namespace engine;

class IGameStateStorage;

class PlayerTagsService final : public Implements<IPlayerTagsService> {
public:
    explicit PlayerTagsService(IGameStateStorage* gameStateStorage);

    OrderedMap<std::string, bool> GetAllTags();  // a copy
    std::vector<std::string> GetAllActiveTags() override;
    // Ask IsTagExist first when the tag may be missing.
    bool IsTagActive(std::string_view name) override;  // an error when there is no such tag
    bool IsTagExist(std::string_view name) override;
    void SetTagActive(std::string_view name, bool isActive) override;

private:
    // Not owned; the constructor checks it for null.
    IGameStateStorage& _gameStateStorage;
};

}  // namespace game
