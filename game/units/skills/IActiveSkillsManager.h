#pragma once
#include <span>
#include <string_view>

#include "engine/base/Event.h"
#include "game/units/skills/ISkillManager.h"

namespace game {
using namespace engine;

struct ActiveSkillModel;
class IActiveSkill;
struct UnitPreset;

class IActiveSkillsManager : public ISkillManager {
public:
    virtual Event<IActiveSkill*>& OnAddSkill() = 0;
    virtual Event<IActiveSkill*>& OnRemoveSkill() = 0;
    virtual std::span<IActiveSkill* const> AllSkills() const = 0;
    virtual IActiveSkill* RunningSkill() const = 0;  // nullptr: none
    virtual bool HasRunningSkill() const = 0;
    virtual int ActiveSkillsAmount() const = 0;                          // running ones
    virtual IActiveSkill* Get(const ActiveSkillModel& model) const = 0;  // nullptr: none
    virtual IActiveSkill* Get(std::string_view typeName) const = 0;      // nullptr: none
    virtual IActiveSkill* Add(const ActiveSkillModel& model) = 0;
    virtual void Remove(const ActiveSkillModel& model) = 0;
    virtual IActiveSkill* Use(const ActiveSkillModel& model) = 0;
    virtual void InterruptAll() = 0;
};

class IActiveSkillsManagerFactory {
public:
    virtual ~IActiveSkillsManagerFactory() = default;
    virtual void Initialize(IActiveSkillsManager& manager, const UnitPreset& preset) = 0;
};

}  // namespace game
