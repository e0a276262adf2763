#pragma once
#include "game/metagame/entities/IHasState.h"
#include "game/metagame/heroes/CharacterSkinSet.h"
#include "game/metagame/skills/GadgetSet.h"
#include "game/metagame/skills/SkillOwner.h"

namespace game {

class ICharacterConfiguration;
class IPrice;
struct CharacterState;
struct Stat;

/// A playable hero. Created for each query; the saved record is what counts.
class Character final : public SkillOwner, public IHasState<CharacterState> {
public:
    Character(std::shared_ptr<CharacterState> state, ISkillFactory* skillFactory,
              ICharacterSkinFactory* characterSkinFactory, ICharacterConfiguration* characterConfiguration,
              IGadgetFactory* gadgetFactory);

    CharacterId Id() const;
    int Level() const;  // 0: not obtained
    bool IsObtained() const { return Level() > 0; }
    int MaxLevel() const;
    bool HasMaxLevel() const { return Level() >= MaxLevel(); }
    float BaseDamage() const;
    game::GadgetSet& GadgetSet() { return _gadgetSet; }
    CharacterSkinSet& SkinSet() { return _skinSet; }
    std::shared_ptr<CharacterSkin> CurrentSkin() const { return _skinSet.SelectedSkin(); }
    std::vector<std::shared_ptr<Skill>> TemporarySkills() const;
    const std::vector<Stat>& Stats() const { return GetStats(Level()); }
    const std::vector<VideoClipAssetId>& PreviewVideo() const;
    std::shared_ptr<IPrice> LevelUpPrice() const;  // at level 0: the price of obtaining the hero
    const std::shared_ptr<CharacterState>& State() const override { return _state; }

    const std::vector<Stat>& GetStats(int level) const;  // above the highest level: those of the highest
    std::vector<std::shared_ptr<CharacterSkin>> GetNotObtainedSkins() const;
    void LevelUp();                                                        // paid by the caller
    std::shared_ptr<Skill> AddSkill(SkillId skillId, int level) override;  // a lent one stays
    void AddTemporarySkill(SkillId skillId, int level);                    // lent until it is removed
    void RemoveTemporarySkill(SkillId skillId);

protected:
    std::vector<std::shared_ptr<SkillState>> AllSkillStates() const override;  // including lent ones

private:
    std::shared_ptr<CharacterState> _state;
    ISkillFactory& _skillFactory;
    ICharacterSkinFactory& _characterSkinFactory;
    ICharacterConfiguration& _characterConfiguration;
    game::GadgetSet _gadgetSet;
    CharacterSkinSet _skinSet;
};

}  // namespace game
