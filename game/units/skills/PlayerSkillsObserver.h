/*
 * Declares a listener that carries signals about learned skills and gadgets over to the unit being
 * played. The constructor only stores the services; nothing is heard until Initialize is called.
 * That should happen once, since each call subscribes the handlers again.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"
#include "game/metagame/entities/MetagameSignals.h"

namespace game {

class Character;
class ICharacterProvider;
class IConfigProviderService;
class IGadgetProvider;
class IPlayerProvider;
class ISignalObservable;

/// Updates the hero's skills as soon as the player learns something, or equips or removes a gadget.
class PlayerSkillsObserver final : public Implements<INeedInitialize> {
public:
    PlayerSkillsObserver(ISignalObservable* signalObservable, IPlayerProvider* playerProvider,
                         IGadgetProvider* gadgetProvider, ICharacterProvider* characterProvider,
                         IConfigProviderService* configProvider)
        : _signalObservable(signalObservable),
          _playerProvider(playerProvider),
          _gadgetProvider(gadgetProvider),
          _characterProvider(characterProvider),
          _configProvider(configProvider) {}
    void Initialize() override;

private:
    void OnCharacterSkillObtained(const CharacterSkillObtainedSignal& signal);
    void OnGadgetSkillObtained(const GadgetSkillObtainedSignal& signal);
    // Takes the common SkillSignal, so hero skills and gadget skills share it.
    void Learn(const SkillSignal& skill);
    void OnGadgetEquipped(const GadgetEquippedSignal& signal) { ChangeGadget(signal, true); }
    void OnGadgetUnequipped(const GadgetUnequippedSignal& signal) { ChangeGadget(signal, false); }
    // False for nullptr, and while no player exists.
    bool IsPlayed(const std::shared_ptr<Character>& owner) const;
    // Equipping and unequipping differ only in the flag.
    void ChangeGadget(const GadgetSignal& signal, bool isEquipped);
    // Adds what the level grants if isActive is true, and removes it otherwise. Call it only after
    // IsPlayed has returned true.
    void ChangeSkill(const SkillId& skillId, int skillLevel, bool isActive);

    // None of these are owned. They are used whenever a signal arrives, so they have to stay
    // valid.
    ISignalObservable* _signalObservable;
    IPlayerProvider* _playerProvider;
    IGadgetProvider* _gadgetProvider;
    ICharacterProvider* _characterProvider;
    IConfigProviderService* _configProvider;
};

}  // namespace game
