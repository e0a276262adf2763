/*
 * Declares the service that combines character lookup, skill tree rules and prices into answers
 * about single skills.
 */
#pragma once
#include "game/metagame/skills/ICharacterSkillService.h"

namespace game {

class ICharacterProvider;
class ICharacterSkillTreeModel;
class IGameStateStorage;
class IPriceModel;

class CharacterSkillService final : public Implements<ICharacterSkillService> {
public:
    CharacterSkillService(IGameStateStorage* gameStateStorage, ICharacterProvider* characterProvider,
                          ICharacterSkillTreeModel* characterSkillTreeModel, IPriceModel* priceModel);

    bool IsObtained(SkillId skillId) override;
    bool CanObtain(SkillId skillId) override;
    // Not part of the overridden interface, so it can be called only through this class; the
    // one-argument form forwards here with true.
    bool CanObtain(SkillId skillId, bool checkPrice);
    void RemoveAllTemporary() override;
    std::vector<std::shared_ptr<Skill>> GetUnlockedSkills(CharacterId characterId) override;

private:
    // References only: the service doesn't own these objects and must not outlive them.
    IGameStateStorage& _gameStateStorage;
    ICharacterProvider& _characterProvider;
    ICharacterSkillTreeModel& _characterSkillTreeModel;
    IPriceModel& _priceModel;
};

}  // namespace game
