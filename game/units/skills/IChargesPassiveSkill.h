#pragma once
#include "game/units/skills/IActiveSkill.h"
#include "game/units/skills/IPassiveSkill.h"

namespace game {

/// A passive skill with charges that are used up and return.
class IChargesPassiveSkill : public IPassiveSkill, public IHasChargesSkill {
public:
    virtual float GetCurrentCooldown() const = 0;  // seconds left
};

}  // namespace game
