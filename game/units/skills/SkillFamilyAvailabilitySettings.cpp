/*
 * Decides whether a family of skills can be launched by a unit.
 */
#include "game/units/skills/SkillFamilyAvailabilitySettings.h"

#include <algorithm>

#include "game/units/attributes/Conditions.h"

namespace game {

DESCRIBE(SkillFamilyAvailabilitySettings, FamilySet, IsAvailable)

bool SkillFamilyAvailabilitySettings::CanLaunch(IUnit* unit, std::string_view familyName) const {
    // The condition is only asked about a listed family, so an empty FamilySet allows nothing.
    return std::find(FamilySet.begin(), FamilySet.end(), familyName) != FamilySet.end() && IsAvailable->IsPassed(unit);
}

}  // namespace game
