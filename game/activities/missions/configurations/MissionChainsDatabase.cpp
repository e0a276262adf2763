/*
 * Finds a chain by its id and, from a player's progress, the mission that comes next in it. Both
 * lookups throw when they find nothing.
 */
#include "game/activities/missions/configurations/MissionChainsDatabase.h"

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "game/metagame/progress/MissionChainProgress.h"

namespace game {

DESCRIBE(MissionChainsDatabase, defaultScene, missionChains, positions)

const MissionChainDatabaseEntry& MissionChainsDatabase::GetChain(const MissionChainId& chainId) const {
    // If two chains share an id, the first one wins.
    for (const MissionChainDatabaseEntry& chain : missionChains) {
        if (chain.ChainId() == chainId) {
            return chain;
        }
    }
    throw KeyNotFoundError(Format("Mission chain with id({0}) not found!", chainId.Text()));
}

const MissionDatabaseEntry* MissionChainsDatabase::GetNextMissionConfig(const MissionChainProgress& progress) const {
    // Mission numbers start at 1, so with 2 missions completed this asks for number 3. In a finite
    // chain of 2 there is none, and the error below is thrown.
    int number = progress.CompletedMissionsAmount + 1;
    if (const MissionDatabaseEntry* mission = GetChain(progress.ChainId).TryGetMission(number)) {
        return mission;
    }
    throw InvalidOperationError(
        Format("Mission number {0} for chain ({1} not found!)", number, progress.ChainId.Text()));
}

}  // namespace game
