/*
 * Declares what can be read about a skill by its id, whoever owns it: its children in the tree,
 * levels, prices, texts and images. Progress is not held here, so the current level has to be
 * passed in where it matters.
 */
#pragma once
#include <memory>
#include <vector>

#include "game/common/Ids.h"

namespace game {

class IPrice;
struct SkillComboItemData;

/// Configuration common to all skills. Hidden ones are left out.
class ISkillConfigurationBase {
public:
    virtual ~ISkillConfigurationBase() = default;
    virtual const std::vector<SkillId>& GetChildSkills(SkillId skillId) const = 0;
    virtual int GetMaxLevel(SkillId skillId) const = 0;
    // Passing 0 asks for the price of obtaining the skill, and passing 2 for the step from 2 to 3.
    virtual std::shared_ptr<IPrice> GetLevelUpPrice(SkillId skillId, int currentLevel) const = 0;
    virtual bool IsExists(SkillId skillId) const = 0;
    virtual LocalizationId GetLocalizedNameKey(SkillId skillId) const = 0;
    virtual LocalizationId GetLocalizedDescriptionKey(SkillId skillId) const = 0;
    virtual VideoClipAssetId GetVideoClipId(SkillId skillId) const = 0;
    virtual SpriteAssetId GetIconId(SkillId skillId) const = 0;
    virtual SpriteAssetId GetPreviewIconId(SkillId skillId) const = 0;
    virtual const std::vector<SkillComboItemData>& GetComboSequence(SkillId skillId) const = 0;
};

}  // namespace game
