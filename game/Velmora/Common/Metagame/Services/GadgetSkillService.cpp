/*
 * Answers questions about gadget skills: whether one is obtained, whether it can be obtained now,
 * and which are unlocked for a gadget. Each answer starts from one of the two Find methods, which
 * lead from skill to gadget to owning character in the current game state. The skill tree and the
 * price model then judge the gadget found. Nothing here saves the state.
 */
#include "game/Velmora/Common/Metagame/Services/GadgetSkillService.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/IGadgetConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/IGadgetSkillConfiguration.h"
#include "game/Velmora/Common/Metagame/Entities/Character.h"
#include "game/Velmora/Common/Metagame/Entities/Gadget.h"
#include "game/Velmora/Common/Metagame/Entities/Game.h"
#include "game/Velmora/Common/Metagame/Entities/ICharacterSetFactory.h"
#include "game/Velmora/Common/Metagame/Entities/IGadgetSkillTreeModel.h"
#include "game/Velmora/Common/Metagame/Entities/IPriceModel.h"
#include "game/Velmora/Common/Metagame/Entities/Skill.h"
#include "game/Velmora/Common/Metagame/Services/IGameStateStorage.h"

namespace game {

BINDING(GadgetSkillService) { builder.Bind<IGadgetSkillService, GadgetSkillService>(); }

// The asserts name the dependency that is missing, at construction rather than at first use.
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

// Three conditions, checked in this order: the gadget is found, the skill tree allows the skill,
// and the inventory can pay its level-up price. The order matters, because the later checks
// dereference the gadget. The price comes from a skill entity that is made on demand, since a
// skill not yet obtained may have none.
bool GadgetSkillService::CanObtain(SkillId skillId) {
    std::shared_ptr<Gadget> gadget = Find(skillId);
    return gadget != nullptr && _gadgetSkillTreeModel.CanObtainSkill(*gadget, skillId) &&
           _priceModel.CanPayPrice(Game(_gameStateStorage.Get()).Inventory(),
                                   *gadget->FindOrCreateNotObtainedSkill(skillId)->LevelUpPrice());
}

std::vector<std::shared_ptr<Skill>> GadgetSkillService::GetUnlockedSkills(GadgetId gadgetId) {
    std::shared_ptr<Gadget> gadget = Find(gadgetId);
    // A gadget that is not found gives an empty list, so callers need no null check.
    if (gadget == nullptr) return {};
    return _gadgetSkillTreeModel.GetUnlockedSkills(*gadget);
}

// Null for a skill that the configuration does not know; otherwise the same as a search by its
// gadget's id.
std::shared_ptr<Gadget> GadgetSkillService::Find(SkillId skillId) {
    AssertUtils::NotEmpty(skillId, "skillId");
    if (!_gadgetSkillConfiguration.IsExists(skillId)) return nullptr;
    return Find(_gadgetSkillConfiguration.GetGadget(skillId));
}

std::shared_ptr<Gadget> GadgetSkillService::Find(GadgetId gadgetId) {
    AssertUtils::NotEmpty(gadgetId, "gadgetId");
    const std::shared_ptr<GameState>& state = _gameStateStorage.Get();
    CharacterId owner = _gadgetConfiguration.GetCharacter(gadgetId);
    std::shared_ptr<Character> character =
        _characterSetFactory.Create({state, &state->CharacterSet}).FindCharacter(owner);
    // Null either because the owner is missing or because the owner's set has no such gadget.
    return character == nullptr ? nullptr : character->GadgetSet().FindGadget(gadgetId);
}

}  // namespace game
