#pragma once
#include <string>
#include <string_view>

#include "engine/base/Delegate.h"
#include "game/common/input/ButtonState.h"
#include "game/units/skills/SkillStatus.h"

namespace game {
using namespace engine;

class ISkillStats;
class ISkillTarget;
class IUnit;

class IHasChargesSkill {
public:
    virtual ~IHasChargesSkill() = default;
    virtual const std::string& Family() const = 0;
    virtual bool IsEnabled() const = 0;
    virtual void SetIsEnabled(bool isEnabled) = 0;
    virtual bool TreatChargesAsCooldown() const = 0;
    virtual float ChargeCooldown() const = 0;  // s
    virtual int MaxCharges() const = 0;
    virtual float GetCurrentCharges() = 0;
};

/// Arguments passed when a skill is used.
struct SkillArguments {
    virtual ~SkillArguments() = default;
};

class IActiveSkill : public IHasChargesSkill {
public:
    virtual const std::string& Key() const = 0;
    virtual const std::string& TypeName() const = 0;
    virtual bool AllowRun() const = 0;
    virtual ButtonState UseTrigger() const = 0;  // flags
    virtual SkillStatus Status() const = 0;
    virtual bool HasCharges() = 0;
    virtual IUnit* Owner() const = 0;
    virtual ISkillTarget* SkillTarget() const = 0;
    virtual ISkillStats* StatsStorage() = 0;
    virtual void Interrupt() = 0;
    virtual bool TryInterrupt(int priority) = 0;
    virtual void Use(ButtonState buttonState, const SkillArguments* args = nullptr) = 0;
    virtual bool TryContinue(ButtonState buttonState) = 0;
    virtual bool IsAvailable(std::string_view family, ButtonState buttonState) = 0;
    virtual bool IsUsed() const = 0;
    virtual void SubscribeOnSetStatus(Delegate<void(SkillStatus)> handler) = 0;
    virtual void UnSubscribeOnSetStatus(const Delegate<void(SkillStatus)>& handler) = 0;
};

}  // namespace game
