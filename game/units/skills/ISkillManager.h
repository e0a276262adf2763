/*
 * Gives skill managers a common way to be started and reset.
 */
#pragma once

namespace game {

class ISkillManager {
public:
    virtual ~ISkillManager() = default;
    virtual void Initialize() = 0;
    virtual void Reset() = 0;
};

}  // namespace game
