/*
 * Declares one database that answers for units, skins and agent behaviours, so that a single
 * object can stand behind three narrower interfaces.
 */
#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/common/Ids.h"
#include "game/units/IUnitsDatabase.h"
#include "game/units/SkinId.h"

namespace game {
using namespace engine;

class IUnitAnimator;
struct Skin;
struct UnitAgentConfig;
struct UnitPreset;

// The Get overloads differ by id type alone, so the type of the argument selects the list that is
// searched.
struct AllUnitsDatabase : IUnitsDatabase, ISkinDatabase, IAgentAiDatabase {
    using Implemented = InterfaceList<IUnitsDatabase, ISkinDatabase, IAgentAiDatabase>;
    std::vector<UnitId> UnitSet() const override;
    const UnitPreset* Get(const UnitId& id) const override;
    std::vector<SkinId> SkinSet() const override;
    const IUnitAnimator* Get(const SkinId& id) const override;
    std::vector<AgentBehaviourId> BehaviourSet() const override;
    const UnitAgentConfig* Get(const AgentBehaviourId& id) const override;

    // These lists hold plain pointers and free nothing, so the entries must outlive the database.
    // Order matters when ids repeat, as lookups take the first match.
    std::vector<const UnitPreset*> Units;
    std::vector<const Skin*> Skins;
    std::vector<const UnitAgentConfig*> AgentAi;

    DESCRIBED(AllUnitsDatabase)
};

}  // namespace game
