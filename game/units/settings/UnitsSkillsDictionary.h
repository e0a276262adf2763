#pragma once
#include <string_view>
#include <vector>

#include "engine/base/Type.h"
#include "engine/ui/Sprite.h"
#include "game/common/Ids.h"
#include "game/units/skills/SkillsList.h"

namespace game {
using namespace engine;

struct ActiveSkillsUsageSequence;
struct SkillModel;
struct UnitPreset;

struct DecodedSkill {
    SkillId Id;
    std::vector<SkillsStorage> SkillLevels;  // from level 1 on

    DESCRIBED(DecodedSkill)
};
/// Which skills a unit really gets for those that the metagame sells.
struct SkillsDecoderConfiguration {
    /// Of the nearest level that it has; empty for a skill that it doesn't know.
    const SkillsStorage& GetDecodedSkill(const SkillId& skillId, int level) const;

    std::vector<DecodedSkill> DecodedSkills;

    DESCRIBED(SkillsDecoderConfiguration)
};
struct SkillResource {
    const SkillModel* model = nullptr;
    Sprite icon;

    DESCRIBED(SkillResource)
};
struct SkillsResources {
    std::vector<SkillResource> resourcesList;

    const SkillResource* GetResource(std::string_view key) const;  // of that family; nullptr: none

    DESCRIBED(SkillsResources)
};
struct UnitSkillsDecoder {
    const UnitPreset* preset = nullptr;
    const SkillsDecoderConfiguration* decoder = nullptr;  // may be absent
    const ActiveSkillsUsageSequence* activeSkillsSequence = nullptr;
    const SkillsResources* activeSkillsResources = nullptr;

    DESCRIBED(UnitSkillsDecoder)
};
struct UnitsSkillsDictionary {
    const UnitSkillsDecoder& GetDecoder(const UnitPreset& preset) const;

    UnitSkillsDecoder defaultDecoder;
    std::vector<UnitSkillsDecoder> skinDecoders;  // of presets that need their own

    DESCRIBED(UnitsSkillsDictionary)
};

}  // namespace game
