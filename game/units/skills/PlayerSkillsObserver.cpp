/*
 * Keeps the skills of the unit being played in step with what the player learns and equips.
 * Initialize subscribes to four signals, and their handlers ignore whatever doesn't concern the
 * hero being played. Learned skills go through Learn and gadgets through ChangeGadget. Both end in
 * ChangeSkill, which looks up what a skill grants at a given level and adds it to the unit or
 * removes it.
 */
#include "game/units/skills/PlayerSkillsObserver.h"

#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/signals/ISignalObservable.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/ICharacterProvider.h"
#include "game/metagame/skills/Gadget.h"
#include "game/metagame/skills/IGadgetProvider.h"
#include "game/metagame/skills/Skill.h"
#include "game/units/IUnit.h"
#include "game/units/UnitPreset.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/settings/UnitsSkillsDictionary.h"
#include "game/units/skills/IActiveSkillsManager.h"
#include "game/units/skills/IPassiveSkillsManager.h"
#include "game/units/stats/IUnitStats.h"

namespace game {

// Bound by its interfaces, so it is reached as INeedInitialize and not by its own type.
BINDING(PlayerSkillsObserver) { builder.BindInterfacesTo<PlayerSkillsObserver>(); }

void PlayerSkillsObserver::Initialize() {
    _signalObservable->Subscribe<CharacterSkillObtainedSignal>({this, &PlayerSkillsObserver::OnCharacterSkillObtained});
    _signalObservable->Subscribe<GadgetSkillObtainedSignal>({this, &PlayerSkillsObserver::OnGadgetSkillObtained});
    _signalObservable->Subscribe<GadgetEquippedSignal>({this, &PlayerSkillsObserver::OnGadgetEquipped});
    _signalObservable->Subscribe<GadgetUnequippedSignal>({this, &PlayerSkillsObserver::OnGadgetUnequipped});
}

void PlayerSkillsObserver::OnCharacterSkillObtained(const CharacterSkillObtainedSignal& signal) {
    // The owner may be nullptr, which IsPlayed covers.
    if (IsPlayed(_characterProvider->Find(signal.SkillId))) Learn(signal);
}

/// If the gadget isn't equipped, its new skill only counts once the hero takes it along.
void PlayerSkillsObserver::OnGadgetSkillObtained(const GadgetSkillObtainedSignal& signal) {
    const std::shared_ptr<Gadget> gadget = _gadgetProvider->Find(signal.SkillId);
    if (gadget == nullptr) return;
    const std::shared_ptr<Character> owner = _characterProvider->Find(gadget->Id());
    // For a gadget that is equipped later, OnGadgetEquipped adds the skills.
    if (IsPlayed(owner) && owner->GadgetSet().IsGadgetEquipped(gadget->Id())) Learn(signal);
}

/// Each level replaces the lower ones, which would otherwise count twice.
void PlayerSkillsObserver::Learn(const SkillSignal& skill) {
    // Learning level 3 removes what levels 1 and 2 granted and then adds level 3; at level 1
    // nothing is removed. Removal comes first because levels may grant the same model, which would
    // otherwise be taken off again.
    for (int level = 1; level < skill.SkillLevel; ++level) ChangeSkill(skill.SkillId, level, false);
    ChangeSkill(skill.SkillId, skill.SkillLevel, true);
}

/// Other members of the squad learn too, but it only shows when they are played.
bool PlayerSkillsObserver::IsPlayed(const std::shared_ptr<Character>& owner) const {
    // The order matters: the ids can only be compared once there is both an owner and a player.
    return owner != nullptr && _playerProvider->IsPlayerExist() &&
           UnitId(owner->Id()) == _playerProvider->Player()->Stats()->Preset()->Id();
}

void PlayerSkillsObserver::ChangeGadget(const GadgetSignal& signal, bool isEquipped) {
    if (!IsPlayed(_characterProvider->Find(signal.GadgetId))) return;
    const std::shared_ptr<Gadget> gadget = _gadgetProvider->Find(signal.GadgetId);
    if (gadget == nullptr) return;
    // Switches each skill at its current level only, since Learn leaves no lower level on.
    for (const std::shared_ptr<Skill>& skill : gadget->Skills()) ChangeSkill(skill->Id(), skill->Level(), isEquipped);
}

// Needs an existing player, which isn't checked again here: all paths to this method have passed
// IsPlayed first.
void PlayerSkillsObserver::ChangeSkill(const SkillId& skillId, int skillLevel, bool isActive) {
    const IUnit& player = *_playerProvider->Player();
    const UnitPreset* preset = player.Stats()->Preset();
    const auto* skills = _configProvider->Get<UnitsSkillsDictionary>();
    // Without a dictionary or a preset there is no decoder, and the unit's skills stay as they
    // are.
    const SkillsDecoderConfiguration* decoder =
        skills == nullptr || preset == nullptr ? nullptr : skills->GetDecoder(*preset).decoder;
    if (decoder == nullptr) return;
    // One level of a skill can grant several passive and active skills.
    const SkillsStorage& granted = decoder->GetDecodedSkill(skillId, skillLevel);
    IPassiveSkillsManager& passive = *player.CombatManager()->PassiveSkills();
    for (const PassiveSkillModel* model : granted.passiveSkills) {
        isActive ? passive.Add(*model) : passive.Remove(*model);
    }
    IActiveSkillsManager& active = *player.CombatManager()->ActiveSkills();
    for (const ActiveSkillModel* model : granted.activeSkills) {
        // The cast drops the result of Add, so that both branches have the type void.
        isActive ? void(active.Add(*model)) : active.Remove(*model);
    }
}

}  // namespace game
