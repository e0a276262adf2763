#pragma once
#include <memory>

#include "engine/base/Event.h"
#include "game/units/skills/SkillStatus.h"

namespace game {
using namespace engine;

class UnitReactionData;

/// A unit's reaction to a hit: staggering, falling, standing up.
class IUnitReaction {
public:
    virtual ~IUnitReaction() = default;
    virtual SkillStatus Status() const = 0;
    virtual bool HasDeathValidator() const = 0;
    virtual Event<SkillStatus>& SetState() = 0;
    virtual void Begin(std::shared_ptr<const UnitReactionData> data) = 0;
    virtual void Interrupt() = 0;
    virtual void HideProcess() = 0;
};

}  // namespace game
