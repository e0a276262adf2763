/*
 * Defines the configuration data of skills and gadgets. Fields common to skills sit in one base,
 * to which the character and gadget variants add their owner, and set types hold lists of the
 * entries. The fields are also named in the DESCRIBE lists, which have to follow a change here.
 */
#pragma once
#include <memory>
#include <vector>

#include "game/common/Ids.h"
#include "game/metagame/configuration/data/ListScriptableObject.h"
#include "game/metagame/core/IPrice.h"
#include "game/metagame/core/SkillComboItemData.h"

namespace game {

struct SkillLevelConfig {
    // The level before the upgrade: the entry with 0 holds the price of obtaining the skill, the
    // entry with 1 the price from 1 to 2.
    int Level = 0;
    std::shared_ptr<IPrice> LevelUpPrice;  // for the next level

    DESCRIBED(SkillLevelConfig)
};

struct SkillConfigBase {
    const SkillLevelConfig& GetLevelConfig(int level) const;

    SkillId Id;
    LocalizationId LocalizedNameKey;
    LocalizationId LocalizedDescriptionKey;
    VideoClipAssetId VideoClipId;
    SpriteAssetId IconId;
    SpriteAssetId PreviewIconId;
    bool IsHidden = false;              // treated as missing
    std::vector<SkillId> UnlockSkills;  // its children in the tree
    std::vector<SkillComboItemData> ComboSequence;
    // The greatest Level among the entries is the skill's maximum, so the list must not be empty.
    std::vector<SkillLevelConfig> Levels;

    DESCRIBED(SkillConfigBase)
};
struct CharacterSkillConfig : SkillConfigBase {
    // The field has the name of its type, so the type needs the namespace prefix.
    game::CharacterId CharacterId;
    bool IsUltimate = false;

    DESCRIBED(CharacterSkillConfig)
};
struct GadgetSkillConfig : SkillConfigBase {
    game::GadgetId GadgetId;

    DESCRIBED(GadgetSkillConfig)
};
struct CharacterSkillSetConfig : ListScriptableObject<CharacterSkillConfig> {
    DESCRIBED(CharacterSkillSetConfig)
};
struct GadgetSkillSetConfig : ListScriptableObject<GadgetSkillConfig> {
    DESCRIBED(GadgetSkillSetConfig)
};

struct GadgetConfig {
    GadgetId Id;
    GadgetFamilyId FamilyId;
    game::CharacterId CharacterId;
    std::vector<SkillId> DefaultSkills;

    DESCRIBED(GadgetConfig)
};
struct GadgetSetConfig : ListScriptableObject<GadgetConfig> {
    DESCRIBED(GadgetSetConfig)
};

}  // namespace game
