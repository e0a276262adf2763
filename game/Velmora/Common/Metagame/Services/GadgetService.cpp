/*
 * Answers which gadgets a character has and equips them. The configuration tells which character a
 * gadget belongs to, and the character itself is looked up in a set built over the current game
 * state. Equipping changes that state, saves it and reports the change through signals.
 */
#include "game/Velmora/Common/Metagame/Services/GadgetService.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/IGadgetConfiguration.h"
#include "game/Velmora/Common/Metagame/Entities/Character.h"
#include "game/Velmora/Common/Metagame/Entities/Gadget.h"
#include "game/Velmora/Common/Metagame/Entities/ICharacterSetFactory.h"
#include "game/Velmora/Common/Metagame/Entities/ISignalObserver.h"
#include "game/Velmora/Common/Metagame/Entities/MetagameSignals.h"
#include "game/Velmora/Common/Metagame/Services/IGameStateStorage.h"
#include "game/Velmora/Common/Metagame/State/GameState.h"
#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"

namespace game {

BINDING(GadgetService) { builder.Bind<IGadgetService, GadgetService>(); }

GadgetService::GadgetService(IGameStateStorage* gameStateStorage, ICharacterSetFactory* characterSetFactory,
                             ISignalObserver* signalObserver, IGadgetConfiguration* gadgetConfiguration)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _characterSetFactory(AssertUtils::NotNull(characterSetFactory, "characterSetFactory")),
      _signalObserver(AssertUtils::NotNull(signalObserver, "signalObserver")),
      _gadgetConfiguration(AssertUtils::NotNull(gadgetConfiguration, "gadgetConfiguration")) {}

bool GadgetService::IsGadgetObtained(GadgetId gadgetId) {
    std::shared_ptr<Character> owner = FindOwner(gadgetId);
    // Having an owner is not enough: the configuration names one for a gadget whether or not the
    // gadget is in that character's set.
    return owner != nullptr && owner->GadgetSet().HasGadget(gadgetId);
}

// Does nothing, and sends no signal, when the owning character is not found.
void GadgetService::ForceEquipGadget(GadgetId gadgetId) {
    std::shared_ptr<Character> owner = FindOwner(gadgetId);
    if (owner == nullptr) return;
    GadgetSet& gadgets = owner->GadgetSet();
    GadgetId unequipped;
    // The gadget's family decides what has to come off first. On success the id of the removed
    // gadget is in unequipped, and its signal goes out before the new gadget is put on.
    if (gadgets.HasGadget(gadgetId) && gadgets.TryUnequipGadget(_gadgetConfiguration.GetFamily(gadgetId), unequipped)) {
        _signalObserver.Fire(GadgetUnequippedSignal{{unequipped}});
    }
    gadgets.EquipGadget(gadgetId);
    _gameStateStorage.Save();
    // Sent after the save, so listeners hear of a change that has been handed to the storage.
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

// Builds the set anew for each search, so no character is held from an earlier state.
std::shared_ptr<Character> GadgetService::Find(CharacterId characterId) {
    const std::shared_ptr<GameState>& state = _gameStateStorage.Get();
    return _characterSetFactory.Create({state, &state->CharacterSet}).FindCharacter(characterId);
}

}  // namespace game
