#pragma once
#include <vector>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct ActiveSkillModel;
struct PassiveSkillModel;

struct ActiveSkillContainer {
    const ActiveSkillModel* skillModel = nullptr;

    DESCRIBED(ActiveSkillContainer)
};
/// The skills of a preset.
struct SkillsList {
    std::vector<ActiveSkillContainer> activeSkills;
    std::vector<const PassiveSkillModel*> passiveSkills;

    DESCRIBED(SkillsList)
};
/// The skills that one level grants.
struct SkillsStorage {
    std::vector<const ActiveSkillModel*> activeSkills;
    std::vector<const PassiveSkillModel*> passiveSkills;

    DESCRIBED(SkillsStorage)
};

}  // namespace game
