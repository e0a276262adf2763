/*
 * Declares how a unit's passive skills are added and removed through their models and kept
 * running, with events for listeners that want to know when one starts or ends.
 */
#pragma once
#include <span>

#include "engine/base/Event.h"
#include "game/units/skills/ISkillManager.h"

namespace game {
using namespace engine;

class IPassiveSkill;
struct PassiveSkillModel;
struct UnitPreset;

class IPassiveSkillsManager : public ISkillManager {
public:
    virtual Event<IPassiveSkill*>& OnActivated() = 0;
    virtual Event<IPassiveSkill*>& OnDeactivated() = 0;
    virtual std::span<IPassiveSkill* const> Skills() const = 0;
    virtual void Add(const PassiveSkillModel& model) = 0;
    virtual void Remove(const PassiveSkillModel& model) = 0;
    // Activates every enabled skill again, including those that are already active.
    virtual void Refresh() = 0;
    virtual void Tick(float step) = 0;
};

class IPassiveSkillsManagerFactory {
public:
    virtual ~IPassiveSkillsManagerFactory() = default;
    virtual void Initialize(IPassiveSkillsManager& manager, const UnitPreset& preset) = 0;
};

}  // namespace game
