#pragma once
#include <vector>

#include "game/common/DAGraph.h"
#include "game/common/Ids.h"
#include "game/metagame/entities/IHasState.h"

namespace game {

class IPrice;
class ISkillConfigurationBase;
struct SkillComboItemData;
struct SkillState;

/// A skill of a character or gadget. The factory has one for each id.
class Skill final : public IHasState<SkillState>, public DAGraph<Skill>::INode {
public:
    Skill(std::shared_ptr<SkillState> state, ISkillConfigurationBase* skillConfigurationBase);

    SkillId Id() const;
    int Level() const;  // 0: not obtained
    bool IsObtained() const { return Level() > 0; }
    int MaxLevel() const;
    bool HasMaxLevel() const { return Level() >= MaxLevel(); }
    std::shared_ptr<IPrice> LevelUpPrice() const;  // at level 0: the price of obtaining the skill
    LocalizationId LocalizedNameKey() const;
    LocalizationId LocalizedDescriptionKey() const;
    SpriteAssetId IconId() const;
    SpriteAssetId PreviewIconId() const;
    VideoClipAssetId VideoClipId() const;
    const std::vector<SkillComboItemData>& ComboSequence() const;

    bool CanLevelUp() const { return !HasMaxLevel(); }
    void LevelUp();  // paid by the caller
    const std::shared_ptr<SkillState>& State() const override { return _state; }
    bool Equals(const Skill& other) const override { return Id() == other.Id(); }

private:
    std::shared_ptr<SkillState> _state;
    ISkillConfigurationBase& _skillConfigurationBase;
};

}  // namespace game
