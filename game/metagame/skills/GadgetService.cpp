/*
 * Equips gadgets and lists them on behalf of the character that the configuration names as owner.
 * Each call finds that character in the current game state and works on its gadget set. Equipping
 * also saves the state and fires signals; the queries do neither.
 */
#include "game/metagame/skills/GadgetService.h"

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/entities/ISignalObserver.h"
#include "game/metagame/entities/MetagameSignals.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/ICharacterSetFactory.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/skills/Gadget.h"
#include "game/metagame/skills/IGadgetConfiguration.h"
#include "game/metagame/state/GameState.h"

namespace game {

BINDING(GadgetService) { builder.Bind<IGadgetService, GadgetService>(); }

GadgetService::GadgetService(IGameStateStorage* gameStateStorage, ICharacterSetFactory* characterSetFactory,
                             ISignalObserver* signalObserver, IGadgetConfiguration* gadgetConfiguration)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _characterSetFactory(AssertUtils::NotNull(characterSetFactory, "characterSetFactory")),
      _signalObserver(AssertUtils::NotNull(signalObserver, "signalObserver")),
      _gadgetConfiguration(AssertUtils::NotNull(gadgetConfiguration, "gadgetConfiguration")) {}

// False when the owner isn't in the character set, as well as when the owner lacks the gadget.
bool GadgetService::IsGadgetObtained(GadgetId gadgetId) {
    std::shared_ptr<Character> owner = FindOwner(gadgetId);
    return owner != nullptr && owner->GadgetSet().HasGadget(gadgetId);
}

// Replaces what the family has equipped. With A equipped and B of the same family held, A is
// removed and signalled, then B is added, saved and signalled. Equipping A again takes the same
// path and fires both signals for A.
void GadgetService::ForceEquipGadget(GadgetId gadgetId) {
    std::shared_ptr<Character> owner = FindOwner(gadgetId);
    if (owner == nullptr) return;
    GadgetSet& gadgets = owner->GadgetSet();
    GadgetId unequipped;
    // HasGadget comes first so that a gadget the owner lacks doesn't displace the equipped one;
    // EquipGadget then throws with nothing changed.
    if (gadgets.HasGadget(gadgetId) && gadgets.TryUnequipGadget(_gadgetConfiguration.GetFamily(gadgetId), unequipped)) {
        _signalObserver.Fire(GadgetUnequippedSignal{{unequipped}});
    }
    // Needs the family to be free, hence the removal above.
    gadgets.EquipGadget(gadgetId);
    _gameStateStorage.Save();
    _signalObserver.Fire(GadgetEquippedSignal{{gadgetId}});
}

std::vector<std::shared_ptr<Gadget>> GadgetService::GetGadgets(CharacterId characterId) {
    std::shared_ptr<Character> character = Find(characterId);
    if (character == nullptr) return {};
    return character->GadgetSet().Gadgets();
}

std::shared_ptr<Character> GadgetService::FindOwner(GadgetId gadgetId) {
    AssertUtils::NotEmpty(gadgetId, "gadgetId");
    return Find(_gadgetConfiguration.GetCharacter(gadgetId));
}

// Builds a character set over the CharacterSet part of the live state, while the shared pointer
// keeps the whole GameState alive. The result is nullptr if the character is absent.
std::shared_ptr<Character> GadgetService::Find(CharacterId characterId) {
    const std::shared_ptr<GameState>& state = _gameStateStorage.Get();
    return _characterSetFactory.Create({state, &state->CharacterSet}).FindCharacter(characterId);
}

}  // namespace game
