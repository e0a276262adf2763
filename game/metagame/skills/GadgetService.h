/*
 * Declares the service through which gadgets are equipped with saving and signals, which GadgetSet
 * itself doesn't do.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/skills/IGadgetService.h"

namespace game {
using namespace engine;

class Character;
class ICharacterSetFactory;
class IGadgetConfiguration;
class IGameStateStorage;
class ISignalObserver;

class GadgetService final : public Implements<IGadgetService> {
public:
    GadgetService(IGameStateStorage* gameStateStorage, ICharacterSetFactory* characterSetFactory,
                  ISignalObserver* signalObserver, IGadgetConfiguration* gadgetConfiguration);

    bool IsGadgetObtained(GadgetId gadgetId) override;
    // Does nothing when the owner isn't found, but throws when the owner lacks the gadget.
    void ForceEquipGadget(GadgetId gadgetId) override;
    std::vector<std::shared_ptr<Gadget>> GetGadgets(CharacterId characterId) override;

private:
    // Goes from gadget to character by way of the configuration, then uses Find.
    std::shared_ptr<Character> FindOwner(GadgetId gadgetId);
    std::shared_ptr<Character> Find(CharacterId characterId);

    IGameStateStorage& _gameStateStorage;
    ICharacterSetFactory& _characterSetFactory;
    ISignalObserver& _signalObserver;
    IGadgetConfiguration& _gadgetConfiguration;
};

}  // namespace game
