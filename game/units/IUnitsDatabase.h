/*
 * Splits the lookup of units, skins and agent behaviours into three interfaces, so that code can
 * depend on just the kind it needs. AllUnitsDatabase implements them together.
 */
#pragma once
#include <vector>

#include "game/common/Ids.h"
#include "game/units/SkinId.h"

namespace game {
using namespace engine;

class IUnitAnimator;
struct UnitAgentConfig;
struct UnitPreset;

class IUnitsDatabase {
public:
    virtual ~IUnitsDatabase() = default;
    virtual std::vector<UnitId> UnitSet() const = 0;
    // AllUnitsDatabase throws for an id that is unset or unknown, so don't test for nullptr to
    // find out whether a unit exists.
    virtual const UnitPreset* Get(const UnitId& id) const = 0;
};

class ISkinDatabase {
public:
    virtual ~ISkinDatabase() = default;
    virtual std::vector<SkinId> SkinSet() const = 0;
    virtual const IUnitAnimator* Get(const SkinId& id) const = 0;  // the template
};

class IAgentAiDatabase {
public:
    virtual ~IAgentAiDatabase() = default;
    virtual std::vector<AgentBehaviourId> BehaviourSet() const = 0;
    virtual const UnitAgentConfig* Get(const AgentBehaviourId& id) const = 0;
};

}  // namespace game
