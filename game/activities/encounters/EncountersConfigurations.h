/*
 * Holds the encounters and the set of positions in which their centre point ids are looked up, and
 * offers each through its own interface, so a reader can depend on just one.
 */
#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/common/MissionPointId.h"
#include "game/common/MissionPoints.h"

namespace game {
using namespace engine;

class IContent;
struct MissionConfig;

struct EncounterDatabaseEntry {
    std::vector<std::shared_ptr<IContent>> Reward;
    // Not owned, and required by the time the encounter is spawned. The type is qualified because
    // the field has the same name.
    const game::MissionConfig* MissionConfig = nullptr;
    MissionPointId MissionCenterPointId;  // distances are measured from it

    DESCRIBED(EncounterDatabaseEntry)
};
class IEncountersConfigurationSet {
public:
    virtual ~IEncountersConfigurationSet() = default;
    virtual std::span<const EncounterDatabaseEntry> GetAllEncounters() const = 0;
};
struct EncountersConfigurations : IEncountersConfigurationSet, IMissionPointSetProvider {
    using Implemented = InterfaceList<IEncountersConfigurationSet, IMissionPointSetProvider>;
    // A view of the vector, not a copy: adding or removing entries can invalidate it.
    std::span<const EncounterDatabaseEntry> GetAllEncounters() const override { return encounters; }
    const MissionPositionsSetConfig& GetAllPositions() const override { return positions; }

    std::vector<EncounterDatabaseEntry> encounters;
    MissionPositionsSetConfig positions;

    DESCRIBED(EncountersConfigurations)
};

}  // namespace game
