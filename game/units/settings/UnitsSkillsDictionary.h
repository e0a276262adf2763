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
    std::vector<SkillsStorage> SkillLevels;  // starting with level 1

    DESCRIBED(DecodedSkill)
};
/// Translates skills sold in the shop into those that a unit really gets.
struct SkillsDecoderConfiguration {
    /// For the nearest level available; empty if the skill is unknown.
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

    const SkillResource* GetResource(std::string_view key) const;  // for that family of skills; nullptr: none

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
    std::vector<UnitSkillsDecoder> skinDecoders;  // for presets that need their own

    DESCRIBED(UnitsSkillsDictionary)
};

}  // namespace game
