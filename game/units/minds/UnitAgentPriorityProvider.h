#pragma once
#include "game/units/UnitComponent.h"

namespace game {

struct GoalPlannerManagerSettings;

class IUnitAgentPriorityProvider {
public:
    virtual ~IUnitAgentPriorityProvider() = default;
    virtual int Priority() const = 0;  // decides in which queue its agent waits for plans
};

/// Decides how soon an NPC gets its plan, depending on its role and on how simplified it is.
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
