#pragma once
#include "game/units/skills/IActiveSkill.h"
#include "game/units/skills/IPassiveSkill.h"

namespace game {

/// A passive skill that is spent and comes back.
class IChargesPassiveSkill : public IPassiveSkill, public IHasChargesSkill {
public:
    virtual float GetCurrentCooldown() const = 0;  // seconds that are left
};

}  // namespace game
