/*
 * Answers three lookups in configured lists: a skill's contents by id and level, a resource by
 * skill family, and the decoder for a preset. Each walks its list from the front, so the first
 * match wins over later duplicates. Results refer to list elements and aren't copies, so changing
 * a list can invalidate them.
 */
#include "game/units/settings/UnitsSkillsDictionary.h"

#include <algorithm>

#include "game/units/UnitPreset.h"
#include "game/units/skills/ActiveSkillsUsageSequence.h"
#include "game/units/skills/SkillModel.h"

namespace game {

DESCRIBE(DecodedSkill, Id, SkillLevels)
DESCRIBE(SkillsDecoderConfiguration, DecodedSkills)
DESCRIBE(SkillResource, model, icon)
DESCRIBE(SkillsResources, resourcesList)
DESCRIBE(UnitSkillsDecoder, preset, decoder, activeSkillsSequence, activeSkillsResources)
DESCRIBE(UnitsSkillsDictionary, defaultDecoder, skinDecoders)

const SkillsStorage& SkillsDecoderConfiguration::GetDecodedSkill(const SkillId& skillId, int level) const {
    // Static, because callers get a reference that must outlive the call.
    static const SkillsStorage nothing;
    for (const DecodedSkill& skill : DecodedSkills) {
        if (!(skill.Id == skillId)) continue;
        const int levels = static_cast<int>(skill.SkillLevels.size());
        // Level 1 is index 0. With three levels, level 5 gives clamp(4, 0, 2) = 2, the last one,
        // and level 0 gives the first. An empty list is caught before, since its upper bound would
        // be -1.
        return levels == 0 ? nothing
                           : skill.SkillLevels[static_cast<std::size_t>(std::clamp(level - 1, 0, levels - 1))];
    }
    return nothing;
}

const SkillResource* SkillsResources::GetResource(std::string_view key) const {
    for (const SkillResource& resource : resourcesList) {
        if (resource.model != nullptr && resource.model->skillFamily == key) return &resource;
    }
    return nullptr;
}

const UnitSkillsDecoder& UnitsSkillsDictionary::GetDecoder(const UnitPreset& preset) const {
    for (const UnitSkillsDecoder& decoder : skinDecoders) {
        // Compares ids, so a different preset object with the same id matches too.
        if (decoder.preset != nullptr && decoder.preset->id == preset.id) return decoder;
    }
    return defaultDecoder;
}

}  // namespace game
