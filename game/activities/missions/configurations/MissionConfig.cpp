/*
 * Describes the fields of the mission configurations and answers two questions about them: which
 * mission has a given number in a chain, and at which point a mission is launched.
 */
#include "game/activities/missions/configurations/MissionConfig.h"

#include "engine/base/Errors.h"
#include "engine/base/Lifetime.h"
#include "game/activities/missions/launchMethods/LaunchMethodConfigs.h"
#include "game/common/EnumerableExtensions.h"
#include "game/metagame/core/IContent.h"
#include "game/units/conditions/IConditionConfig.h"

namespace game {

DESCRIBE(AbstractMissionStageConfig, PlayerRespawnPoint, MainGoalLocalizationId, IntroObjectId, IntroTextId, MusicTheme,
         IsAtLeisure)
DESCRIBE(MissionEventsConfig, OnPrepare, OnClear)
DESCRIBE(MissionActionSetConfig, Actions)
DESCRIBE(MissionEntityLifetimeConfig, Lifetime, Spawn, AllowedSpawnDuringPhases)
DESCRIBE(MissionEntityGroupConfig, Lifetime, Entities)
DESCRIBE(MissionEntitySetConfig, EntitySet)
DESCRIBE(MissionConfig, Id, Stages, Events, Entity, Positions, Actions)
DESCRIBE(MissionDatabaseEntry, LoopType, Reward, MissionConfig, IsAvailableCondition, LaunchMethod)
DESCRIBE(MissionChainDatabaseEntry, type, LocalizedChainName, missions)

const MissionDatabaseEntry* MissionChainDatabaseEntry::TryGetMission(int number) const {
    int count = static_cast<int>(missions.size());
    // With 3 missions, number 4 ends here in a finite chain, while an infinite one goes on to
    // choose by the entries' LoopType. An empty chain has nothing to choose from, whatever its
    // type.
    if (count == 0 || (type == MissionChainType::Finite && number > count)) {
        return nullptr;
    }
    // An Error from the search is turned into nullptr, so callers have a single way to recognise
    // that there is no such mission.
    try {
        return &EnumerableExtensions::GetElementInLoop(
            missions, number, [](const MissionDatabaseEntry& entry) { return entry.LoopType; });
    } catch (const Error&) {  // the chain doesn't repeat
        return nullptr;
    }
}

bool MissionPointSetProviderUtility::TryGetLaunchPoint(const IMissionPointSetProvider& provider,
                                                       const MissionDatabaseEntry* mission,
                                                       const MissionPointConfig*& point) {
    // A null mission, a missing launch method and a method of another kind all give nullptr here,
    // since dynamic_cast passes null through.
    const auto* method = mission == nullptr
                             ? nullptr
                             : dynamic_cast<const ReachPositionLaunchMissionMethodConfig*>(mission->LaunchMethod.get());
    point = method == nullptr ? nullptr : provider.GetPositionConfig(method->MissionLaunchPointId);
    // The result depends on the method alone, so callers have to check the point as well even when
    // this is true.
    return method != nullptr;
}

}  // namespace game
