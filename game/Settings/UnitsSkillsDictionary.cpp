/*
 * Describes the skill tables of units and searches them. A unit preset leads to its decoder, and a
 * skill family key leads to a resource in a SkillsResources list. Both searches are linear and
 * stop at the first match.
 */
#include "game/Settings/UnitsSkillsDictionary.h"

#include "game/Units/CoreUnit/Skills/ActiveSkillsUsageSequence.h"
#include "game/Units/CoreUnit/Skills/SkillModel.h"
#include "game/Units/UnitPreset.h"

namespace game {

DESCRIBE(DecodedSkill, Id, SkillLevels)
DESCRIBE(SkillsDecoderConfiguration, DecodedSkills)
DESCRIBE(SkillResource, model, icon)
DESCRIBE(SkillsResources, resourcesList)
DESCRIBE(UnitSkillsDecoder, preset, decoder, activeSkillsSequence, activeSkillsResources)
DESCRIBE(UnitsSkillsDictionary, defaultDecoder, skinDecoders)

const SkillResource* SkillsResources::GetResource(std::string_view key) const {
    for (const SkillResource& resource : resourcesList) {
        if (resource.model != nullptr && resource.model->skillFamily == key) return &resource;
    }
    // Unlike GetDecoder there is no default here, so callers must be ready for null.
    return nullptr;
}

const UnitSkillsDecoder& UnitsSkillsDictionary::GetDecoder(const UnitPreset& preset) const {
    for (const UnitSkillsDecoder& decoder : skinDecoders) {
        // Presets are compared by id, not by address, so another preset object with the same id
        // finds the same decoder.
        if (decoder.preset != nullptr && decoder.preset->id == preset.id) return decoder;
    }
    return defaultDecoder;
}

}  // namespace game
