/*
 * Answers questions about the skills of the player's gadgets. A skill id is resolved to its gadget
 * through the skill configuration, the gadget to its character through the gadget configuration,
 * and that character is looked up in the current game state. A failed lookup ends in null, which
 * the public methods turn into false or an empty list. The state is fetched anew on each call, so
 * no result outlives a change of the save.
 */
#include "game/metagame/skills/GadgetSkillService.h"

#include "game/common/Binding.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/ICharacterSetFactory.h"
#include "game/metagame/money/IPriceModel.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/skills/Gadget.h"
#include "game/metagame/skills/IGadgetConfiguration.h"
#include "game/metagame/skills/IGadgetSkillConfiguration.h"
#include "game/metagame/skills/IGadgetSkillTreeModel.h"
#include "game/metagame/skills/Skill.h"

namespace game {

BINDING(GadgetSkillService) { builder.Bind<IGadgetSkillService, GadgetSkillService>(); }

// The dependencies come as pointers, are checked for null and then kept as references, so they
// must outlive the service.
GadgetSkillService::GadgetSkillService(IGameStateStorage* gameStateStorage, ICharacterSetFactory* characterSetFactory,
                                       IGadgetSkillTreeModel* gadgetSkillTreeModel, IPriceModel* priceModel,
                                       IGadgetConfiguration* gadgetConfiguration,
                                       IGadgetSkillConfiguration* gadgetSkillConfiguration)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _characterSetFactory(AssertUtils::NotNull(characterSetFactory, "characterSetFactory")),
      _gadgetSkillTreeModel(AssertUtils::NotNull(gadgetSkillTreeModel, "gadgetSkillTreeModel")),
      _priceModel(AssertUtils::NotNull(priceModel, "priceModel")),
      _gadgetConfiguration(AssertUtils::NotNull(gadgetConfiguration, "gadgetConfiguration")),
      _gadgetSkillConfiguration(AssertUtils::NotNull(gadgetSkillConfiguration, "gadgetSkillConfiguration")) {}

bool GadgetSkillService::IsObtained(SkillId skillId) {
    std::shared_ptr<Gadget> gadget = Find(skillId);
    return gadget != nullptr && gadget->HasSkill(skillId);
}

bool GadgetSkillService::CanObtain(SkillId skillId) {
    std::shared_ptr<Gadget> gadget = Find(skillId);
    // The tree is checked before the price, so a skill that the gadget has at level 1 or above is
    // refused without looking at the price of its next level. The skill may have no state yet,
    // hence the lookup that creates it at level 0.
    return gadget != nullptr && _gadgetSkillTreeModel.CanObtainSkill(*gadget, skillId) &&
           _priceModel.CanPayPrice(Game(_gameStateStorage.Get()).Inventory(),
                                   *gadget->FindOrCreateNotObtainedSkill(skillId)->LevelUpPrice());
}

std::vector<std::shared_ptr<Skill>> GadgetSkillService::GetUnlockedSkills(GadgetId gadgetId) {
    std::shared_ptr<Gadget> gadget = Find(gadgetId);
    if (gadget == nullptr) return {};
    return _gadgetSkillTreeModel.GetUnlockedSkills(*gadget);
}

std::shared_ptr<Gadget> GadgetSkillService::Find(SkillId skillId) {
    AssertUtils::NotEmpty(skillId, "skillId");
    // GetGadget is asked about existing skills only, and a hidden skill counts as missing here.
    if (!_gadgetSkillConfiguration.IsExists(skillId)) return nullptr;
    return Find(_gadgetSkillConfiguration.GetGadget(skillId));
}

std::shared_ptr<Gadget> GadgetSkillService::Find(GadgetId gadgetId) {
    AssertUtils::NotEmpty(gadgetId, "gadgetId");
    const std::shared_ptr<GameState>& state = _gameStateStorage.Get();
    CharacterId owner = _gadgetConfiguration.GetCharacter(gadgetId);
    std::shared_ptr<Character> character =
        _characterSetFactory.Create({state, &state->CharacterSet}).FindCharacter(owner);
    // A missing character and a missing gadget give the same result, so callers need one null
    // check.
    return character == nullptr ? nullptr : character->GadgetSet().FindGadget(gadgetId);
}

}  // namespace game
