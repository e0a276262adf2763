#include "game/units/skills/ActiveSkillExtensions.h"

#include "engine/loop/Waits.h"

namespace game {

Routine ActiveSkillExtensions::WaitUntilCompleteSkill(Ref<IActiveSkill> skill) {
    while (skill && skill->Status() == SkillStatus::Running) co_await NextFrame{};
}

}  // namespace game
