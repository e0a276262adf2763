/*
 * Stores named on/off tags of the player in the saved game. Each call fetches the current state
 * from the storage, and SetTagActive saves at once. A tag that is off differs from one that is
 * missing: with a on and b off, GetAllActiveTags gives just a, IsTagExist is true for b, and
 * IsTagActive throws for c.
 */
#include "game/metagame/progress/PlayerTagsService.h"

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"

namespace game {

BINDING(PlayerTagsService) { builder.Bind<IPlayerTagsService, PlayerTagsService>(); }

PlayerTagsService::PlayerTagsService(IGameStateStorage* gameStateStorage)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")) {}

OrderedMap<std::string, bool> PlayerTagsService::GetAllTags() { return _gameStateStorage.Get()->Player.Tags; }

std::vector<std::string> PlayerTagsService::GetAllActiveTags() {
    std::vector<std::string> active;
    for (const auto& [name, isActive] : _gameStateStorage.Get()->Player.Tags.Items()) {
        if (isActive) active.push_back(name);
    }
    return active;
}

bool PlayerTagsService::IsTagActive(std::string_view name) {
    // The map is keyed by std::string, so the view is copied into a string for the lookup.
    const bool* isActive = _gameStateStorage.Get()->Player.Tags.Find(std::string(name));
    if (isActive == nullptr) throw KeyNotFoundError(Format("The player has no tag {0}", name));
    return *isActive;
}

bool PlayerTagsService::IsTagExist(std::string_view name) {
    return _gameStateStorage.Get()->Player.Tags.Find(std::string(name)) != nullptr;
}

// Creates the tag when it is missing. Switching it off keeps the entry, so IsTagExist stays true.
void PlayerTagsService::SetTagActive(std::string_view name, bool isActive) {
    _gameStateStorage.Get()->Player.Tags[std::string(name)] = isActive;
    _gameStateStorage.Save();
}

}  // namespace game
