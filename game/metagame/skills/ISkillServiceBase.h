#pragma once

namespace game {

struct SkillId;

class ISkillServiceBase {
public:
    virtual ~ISkillServiceBase() = default;
    virtual bool IsObtained(SkillId skillId) = 0;
    virtual bool CanObtain(SkillId skillId) = 0;  // and the player can pay for it now
};

}  // namespace game
