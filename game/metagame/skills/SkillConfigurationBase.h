/*
 * Shares the common skill queries between configurations that keep their entries in different
 * places. A derived class supplies the two lookups at the end, and the public methods are built on
 * them.
 */
#pragma once
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/skills/ISkillConfigurationBase.h"

namespace game {

struct SkillConfigBase;

// Virtual inheritance lets a derived class that also gets the interface through another virtual
// base have a single copy of it.
class SkillConfigurationBase : public virtual ISkillConfigurationBase, protected ConfigurationReader {
public:
    const std::vector<SkillId>& GetChildSkills(SkillId skillId) const override;
    int GetMaxLevel(SkillId skillId) const override;
    std::shared_ptr<IPrice> GetLevelUpPrice(SkillId skillId, int currentLevel) const override;
    bool IsExists(SkillId skillId) const override;
    LocalizationId GetLocalizedNameKey(SkillId skillId) const override;
    LocalizationId GetLocalizedDescriptionKey(SkillId skillId) const override;
    VideoClipAssetId GetVideoClipId(SkillId skillId) const override;
    SpriteAssetId GetIconId(SkillId skillId) const override;
    SpriteAssetId GetPreviewIconId(SkillId skillId) const override;
    const std::vector<SkillComboItemData>& GetComboSequence(SkillId skillId) const override;

protected:
    using ConfigurationReader::ConfigurationReader;
    virtual const SkillConfigBase* TryGetSkillConfig(SkillId skillId) const = 0;  // nullptr: hidden or missing
    // Returns a reference, so it can't report a missing skill by its result, and the getters use
    // it unchecked.
    virtual const SkillConfigBase& GetSkillConfig(SkillId skillId) const = 0;
};

}  // namespace game
