/*
 * Declares the step between input and active skills: button events arrive by family name, or a
 * skill is started directly and the response tells how that went.
 */
#pragma once
#include <string_view>

#include "game/common/input/ButtonState.h"

namespace game {
using namespace engine;

struct ActiveSkillsUsageSequence;
class IActiveSkill;
struct SkillArguments;

enum class SkillResponseType { Available, ErrorUsage, SuccessUsage };

/// Turns named input into skills.
class ISkillTaskManager {
public:
    virtual ~ISkillTaskManager() = default;
    virtual void Initialize() = 0;
    virtual void HandleEvent(std::string_view familyName, ButtonState state) = 0;
    virtual void SetUsageSequence(const ActiveSkillsUsageSequence* usageSequence) = 0;
    // The arguments can be left out, so an implementation has to cope with nullptr.
    virtual SkillResponseType StartSkill(IActiveSkill* skill, ButtonState buttonState,
                                         const SkillArguments* args = nullptr) = 0;
};

}  // namespace game
