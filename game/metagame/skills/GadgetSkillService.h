/*
 * Declares the gadget side of the skill service, which reads state and configuration and changes
 * neither itself. Both private overloads lead to the same gadget lookup, one starting from a skill
 * and the other from a gadget id.
 */
#pragma once
#include "game/metagame/skills/IGadgetSkillService.h"

namespace game {

class Gadget;
class ICharacterSetFactory;
class IGadgetConfiguration;
class IGadgetSkillConfiguration;
class IGadgetSkillTreeModel;
class IGameStateStorage;
class IPriceModel;

class GadgetSkillService final : public Implements<IGadgetSkillService> {
public:
    GadgetSkillService(IGameStateStorage* gameStateStorage, ICharacterSetFactory* characterSetFactory,
                       IGadgetSkillTreeModel* gadgetSkillTreeModel, IPriceModel* priceModel,
                       IGadgetConfiguration* gadgetConfiguration, IGadgetSkillConfiguration* gadgetSkillConfiguration);

    bool IsObtained(SkillId skillId) override;
    bool CanObtain(SkillId skillId) override;
    std::vector<std::shared_ptr<Skill>> GetUnlockedSkills(GadgetId gadgetId) override;

private:
    // The overload is chosen by the id type alone, so the result of GetGadget has to stay a
    // GadgetId to reach the second one.
    std::shared_ptr<Gadget> Find(SkillId skillId);
    std::shared_ptr<Gadget> Find(GadgetId gadgetId);

    // References, not owned.
    IGameStateStorage& _gameStateStorage;
    ICharacterSetFactory& _characterSetFactory;
    IGadgetSkillTreeModel& _gadgetSkillTreeModel;
    IPriceModel& _priceModel;
    IGadgetConfiguration& _gadgetConfiguration;
    IGadgetSkillConfiguration& _gadgetSkillConfiguration;
};

}  // namespace game
