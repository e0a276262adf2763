/*
 * Looks up unit presets, skins and agent behaviours by id in three authored lists. The set methods
 * collect the ids through IdsOf, and the Get overloads scan the matching list from the front. An
 * id without a value raises ArgumentNullError, while one that isn't found raises
 * InvalidOperationError, so the two mistakes can be told apart.
 */
#include "game/units/AllUnitsDatabase.h"

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/scene/SceneObject.h"
#include "game/units/UnitPreset.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/minds/configurations/UnitAgentConfig.h"

namespace game {

DESCRIBE(AllUnitsDatabase, Units, Skins, AgentAi)

namespace {

void CheckPresent(bool hasValue, const char* name) {
    if (!hasValue) {
        throw ArgumentNullError(name);
    }
}

// Keeps the list's order, and an id listed twice appears twice. Callers must name TId, since it
// can't be deduced from the arguments.
template <class TId, class TEntry> std::vector<TId> IdsOf(const std::vector<const TEntry*>& entries) {
    std::vector<TId> ids;
    for (const TEntry* entry : entries) {
        ids.push_back(entry->Id());
    }
    return ids;
}

}  // namespace

std::vector<UnitId> AllUnitsDatabase::UnitSet() const { return IdsOf<UnitId>(Units); }
std::vector<SkinId> AllUnitsDatabase::SkinSet() const { return IdsOf<SkinId>(Skins); }
std::vector<AgentBehaviourId> AllUnitsDatabase::BehaviourSet() const { return IdsOf<AgentBehaviourId>(AgentAi); }

const UnitPreset* AllUnitsDatabase::Get(const UnitId& id) const {
    CheckPresent(id.Value().has_value(), "unitId");
    // If two presets share an id, the first one wins.
    for (const UnitPreset* preset : Units) {
        if (preset->Id() == id) {
            return preset;
        }
    }
    throw InvalidOperationError(Format("The unit preset with id {0} is not found", id.Text()));
}

const IUnitAnimator* AllUnitsDatabase::Get(const SkinId& id) const {
    CheckPresent(id.Value().has_value(), "id");
    for (const Skin* skin : Skins) {
        if (skin && skin->Id() == id) {
            // A skin entry without its object ends the search and is reported like an unknown id.
            if (!skin->skin) {
                break;
            }
            // The result belongs to the skin's own object; nothing is instantiated here.
            return skin->skin->GetInChildren<IUnitAnimator>(true);
        }
    }
    throw InvalidOperationError(Format("The skin with id {0} is not found", id.Text()));
}

const UnitAgentConfig* AllUnitsDatabase::Get(const AgentBehaviourId& id) const {
    CheckPresent(id.Value().has_value(), "id");
    for (const UnitAgentConfig* config : AgentAi) {
        if (config && config->Id() == id) {
            return config;
        }
    }
    throw InvalidOperationError(Format("The agent behaviour with id {0} is not found", id.Text()));
}

}  // namespace game
