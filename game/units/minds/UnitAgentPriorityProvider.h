#pragma once
#include "game/units/UnitComponent.h"

namespace game {

struct GoalPlannerManagerSettings;

class IUnitAgentPriorityProvider {
public:
    virtual ~IUnitAgentPriorityProvider() = default;
    virtual int Priority() const = 0;  // of the queue in which its agent waits for plans
};

/// Decides how soon an NPC gets its plan: by its role and by how little is to be calculated for it.
class UnitAgentPriorityProvider : public UnitComponent, public IUnitAgentPriorityProvider {
public:
    int Priority() const override { return _priority; }
    void SetSimplificationLevel(int level);

protected:
    void OnCreated() override { UpdatePriority(); }
    void OnEnabled() override { UpdatePriority(); }

private:
    void UpdatePriority();

    const GoalPlannerManagerSettings* Settings = nullptr;
    int _simplificationLevel = 0;
    int _priority = 0;

    DESCRIBED(UnitAgentPriorityProvider)
};

}  // namespace game
