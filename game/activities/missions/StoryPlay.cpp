#include "engine/base/JsonWriter.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/Waits.h"
#include "engine/navigation/Navigation.h"
#include "engine/program/Script.h"
#include "game/activities/challenges/ChallengesConfigurations.h"
#include "game/activities/encounters/EncountersConfigurations.h"
#include "game/activities/missions/IMissionChainsService.h"
#include "game/activities/missions/configurations/MissionChainsDatabase.h"
#include "game/activities/missions/launchMethods/LaunchMethodConfigs.h"
#include "game/activities/outposts/OutpostConfigurations.h"
#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/common/NavMeshUtility.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/metagame/progress/IMissionChainProgressService.h"
#include "game/metagame/progress/MissionChainProgress.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

struct StoryAnswer {
    DESCRIBED(StoryAnswer)
    std::string accepted;  // such as Story/Errand
    bool running = false;
    int stages = 0;  // completed ones of the accepted mission
    int done = 0;    // missions
    std::string next;
};
DESCRIBE(StoryAnswer, accepted, running, stages, done, next)

StoryAnswer DescribeStory(IObjectResolver& game, std::string_view) {
    auto* progress = game.Resolve<IMissionChainProgressService>();
    auto* chains = game.Resolve<IMissionChainsService>();
    const MissionChainsDatabase& database = *game.Resolve<MissionChainsDatabase>();
    std::string accepted, next;
    int stages = 0;
    if (progress->HasAcceptedMission()) {
        const MissionChainProgress accepting = progress->GetAcceptedMissionProgress();
        accepted = database.GetNextMissionConfig(accepting)->MissionConfig->Id.Text();
        stages = accepting.StagesComplete;
    }
    for (const MissionChainDatabaseEntry& chain : database.GetAllChains()) {
        const MissionDatabaseEntry* mission = chains->TryGetMissionForChain(chain);
        if (mission != nullptr && next.empty()) next = mission->MissionConfig->Id.Text();
    }
    const bool isRunning = game.Resolve<IGlobalActivitiesProvider>()->IsMissionRunning().Value();
    return {accepted, isRunning, stages, progress->GetCompletedMissionAmount(), next};
}

/// Lists mission places that can't be reached on foot from the hero's position, which is a mistake in the authored
/// data. Challenges are left out: they take the hero to their places, and their cameras are in the air.
std::vector<std::string> DescribeUnreachable(IObjectResolver& game, std::string_view) {
    const Vector3 from = game.Resolve<IPlayerProvider>()->Player()->Body()->Position();
    const NavigationFilter filter = NavMeshUtility::WalkableQueryFilter();
    std::vector<std::string> list;
    auto check = [&](const std::string& owner, const IMissionPointSetProvider& points) {
        for (const MissionPointConfig& point : points.GetAllPositions().Points) {
            Vector3 near{0};
            std::vector<Vector3> corners;
            if (Navigation::Nearest(point.position, 1, filter, near) &&
                Navigation::FindPath(from, near, filter, corners) == PathState::Complete) {
                continue;
            }
            if (Navigation::Nearest(point.position, 1, NavMeshUtility::NavigationQueryFilter(), near))
                continue;  // only cars get there
            list.push_back(owner + ": " + point.id);
        }
    };
    auto checkMission = [&](const MissionConfig* mission) {
        if (mission != nullptr) check(mission->Id.Text(), *mission);
    };
    const auto& chains = *game.Resolve<MissionChainsDatabase>();
    const auto& challenges = *game.Resolve<ChallengesConfigurations>();
    const auto& encounters = *game.Resolve<EncountersConfigurations>();
    const auto& outposts = *game.Resolve<OutpostConfigurations>();
    check("story", chains);
    check("challenges", challenges);
    check("encounters", encounters);
    check("outposts", outposts);
    for (const MissionChainDatabaseEntry& chain : chains.GetAllChains()) {
        for (const MissionDatabaseEntry& entry : chain.missions) checkMission(entry.MissionConfig);
    }
    for (const EncounterDatabaseEntry& entry : encounters.GetAllEncounters()) checkMission(entry.MissionConfig);
    for (const OutpostConfigData& outpost : outposts.configs) checkMission(outpost.Mission);
    return list;
}

const Query s_story{"story", "the story's mission: accepted, running, stages done", &DescribeStory};
const Query s_unreachable{"unreachable",
                          "places in missions that nobody can walk to, which are mistakes in the authored data",
                          &DescribeUnreachable};

Task<> Put(ScriptArguments arguments) {
    constexpr float WidestHouse = 40;  // m; houses have no floor, so anybody put into one would fall through the world
    Vector3 ground{arguments.Number(0), 4, arguments.Number(1)};
    const NavigationFilter ways = NavMeshUtility::WalkableQueryFilter();
    if (!Navigation::Nearest(ground, 5, ways, ground) && !Navigation::Nearest(ground, WidestHouse, ways, ground)) {
        throw InvalidOperationError("Nobody can stand there");
    }
    Query::Game().Resolve<IPlayerRepositioningService>()->MoveToPoint(ground, Quaternion{1, 0, 0, 0});
    co_return;
}
/// The first chain with a mission left: the main story's, then the friends'.
MissionChainId ChainToGoOnWith(IObjectResolver& game) {
    auto* chains = game.Resolve<IMissionChainsService>();
    for (const MissionChainDatabaseEntry& chain : game.Resolve<MissionChainsDatabase>()->GetAllChains()) {
        if (chains->TryGetMissionForChain(chain) != nullptr) return chain.ChainId();
    }
    throw InvalidOperationError("Nothing is left to be won");
}
/// Counts this many missions of the story as won, without rewards, and puts the hero back in the street.
Task<> SkipStory(ScriptArguments arguments) {
    IObjectResolver& game = Query::Game();
    auto* progress = game.Resolve<IMissionChainProgressService>();
    auto& activities = *game.Resolve<IGlobalActivitiesProvider>();
    const auto isMissionRunning = [&activities] { return activities.IsMissionRunning().Value(); };
    // Before a mission runs, a scene may be playing that brings in the hero, and that can't be interrupted.
    co_await Until{[&] {
        const bool isChallengeRunning = activities.IsChallengeRunning().Value().value_or(false);
        return isMissionRunning() || isChallengeRunning || !progress->HasAcceptedMission();
    }};
    game.Resolve<SignalBus>()->Fire(MissionRestartSignal{MissionRestartReason::RestartMission});
    co_await Until{[&] { return !isMissionRunning(); }};  // by then, the running one has failed
    for (int left = static_cast<int>(arguments.Number(0)); left > 0; --left) {
        if (!progress->HasAcceptedMission()) progress->AcceptMission(ChainToGoOnWith(game));
        progress->CompleteMission({});
    }
    co_await Seconds{3};
}
const ScriptStep s_skipStory{"skipStory", "MISSIONS", "counts this many missions of the story as won", &SkipStory};
const ScriptStep s_put{"put", "X Z", "puts the hero there, on the ground", &Put};

}  // namespace
}  // namespace game
