/*
 * Keeps a flag in the saved game state that tells whether the player is in the safe house.
 */
#include "game/Velmora/Common/Metagame/Services/SafeHouseProgressService.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Services/IGameStateStorage.h"
#include "game/Velmora/Common/Metagame/State/GameState.h"

namespace game {

BINDING(SafeHouseProgressService) { builder.Bind<ISafeHouseProgressService, SafeHouseProgressService>(); }

bool SafeHouseProgressService::GetIsInSafeHouse() { return _gameStateStorage.Get()->SafeHouse.IsInSafeHouse; }
// Saves on each call, even when the value is the same as before.
void SafeHouseProgressService::SetIsInSafeHouse(bool value) {
    _gameStateStorage.Get()->SafeHouse.IsInSafeHouse = value;
    _gameStateStorage.Save();
}

}  // namespace game
