#pragma once
#include "engine/base/Ref.h"
#include "engine/loop/Routine.h"
#include "game/units/skills/IActiveSkill.h"

namespace game {

struct ActiveSkillExtensions {
    static Routine WaitUntilCompleteSkill(Ref<IActiveSkill> skill);  // or until it is gone
};

}  // namespace game
