/*
 * Puts several skill families under one shared launch condition.
 */
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

class IUnit;
class IUnitCondition;

struct SkillFamilyAvailabilitySettings {
    std::vector<std::string> FamilySet;
    // Has to be set if FamilySet has entries, because CanLaunch then asks it.
    std::shared_ptr<IUnitCondition> IsAvailable;

    bool CanLaunch(IUnit* unit, std::string_view familyName) const;

    DESCRIBED(SkillFamilyAvailabilitySettings)
};

}  // namespace game
