#include "game/Units/CoreUnit/Skills/SkillFamilyAvailabilitySettings.h"

#include <algorithm>

#include "game/Units/CoreUnit/Attributes/Conditions.h"

namespace game {

DESCRIBE(SkillFamilyAvailabilitySettings, FamilySet, IsAvailable)

bool SkillFamilyAvailabilitySettings::CanLaunch(IUnit* unit, std::string_view familyName) const {
    return std::find(FamilySet.begin(), FamilySet.end(), familyName) != FamilySet.end() && IsAvailable->IsPassed(unit);
}

}  // namespace game
