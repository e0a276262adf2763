/*
 * Gives access to the story's mission chains, the default scene and the points that belong to the
 * chains as a whole. The data sits in public, described fields, and the accessors hand out
 * references, pointers or views into them instead of copies. What they return is therefore valid
 * only while the database exists and its vectors aren't changed.
 */
#pragma once
#include <span>
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/activities/missions/configurations/MissionConfig.h"
#include "game/common/Ids.h"
#include "game/common/MissionPoints.h"

namespace game {
using namespace engine;

struct MissionChainId;
struct MissionChainProgress;
struct MissionDatabaseEntry;

class IMissionChainsDatabase {
public:
    virtual ~IMissionChainsDatabase() = default;
    virtual const SceneId& DefaultScene() const = 0;
    virtual std::span<const MissionChainDatabaseEntry> GetAllChains() const = 0;
    // The result is a pointer, but MissionChainsDatabase throws instead of returning nullptr.
    virtual const MissionDatabaseEntry* GetNextMissionConfig(const MissionChainProgress& progress) const = 0;
};
/// The story's chains of missions.
struct MissionChainsDatabase : IMissionChainsDatabase, IMissionPointSetProvider {
    using Implemented = InterfaceList<IMissionChainsDatabase, IMissionPointSetProvider>;
    const SceneId& DefaultScene() const override { return defaultScene; }
    std::span<const MissionChainDatabaseEntry> GetAllChains() const override { return missionChains; }
    const MissionDatabaseEntry* GetNextMissionConfig(const MissionChainProgress& progress) const override;
    const MissionPositionsSetConfig& GetAllPositions() const override { return positions; }
    const MissionChainDatabaseEntry& GetChain(const MissionChainId& chainId) const;  // throws if missing

    SceneId defaultScene;
    // Chain ids come from LocalizedChainName, so these names have to differ for GetChain() to
    // reach every chain.
    std::vector<MissionChainDatabaseEntry> missionChains;
    // Separate from the Positions that each MissionConfig has for itself.
    MissionPositionsSetConfig positions;

    DESCRIBED(MissionChainsDatabase)
};

}  // namespace game
