/*
 * Reads and sets the flag in the saved game that tells whether the player is in the safe house.
 * The setter saves on every call, even when the value stays the same.
 */
#include "game/metagame/progress/SafeHouseProgressService.h"

#include "game/common/Binding.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"

namespace game {

BINDING(SafeHouseProgressService) { builder.Bind<ISafeHouseProgressService, SafeHouseProgressService>(); }

bool SafeHouseProgressService::GetIsInSafeHouse() { return _gameStateStorage.Get()->SafeHouse.IsInSafeHouse; }
void SafeHouseProgressService::SetIsInSafeHouse(bool value) {
    _gameStateStorage.Get()->SafeHouse.IsInSafeHouse = value;
    _gameStateStorage.Save();
}

}  // namespace game
