#include <algorithm>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/input/InputAction.h"
#include "engine/input/InputControls.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/navigation/Navigation.h"
#include "engine/program/Script.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "game/activities/challenges/ChallengesConfigurations.h"
#include "game/activities/encounters/EncountersConfigurations.h"
#include "game/activities/missions/IMissionChainsService.h"
#include "game/activities/missions/configurations/MissionChainsDatabase.h"
#include "game/activities/missions/launchMethods/LaunchMethodConfigs.h"
#include "game/activities/outposts/OutpostConfigurations.h"
#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/common/CameraUtility.h"
#include "game/common/NavMeshUtility.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/metagame/progress/IMissionChainProgressService.h"
#include "game/metagame/progress/MissionChainProgress.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

struct StoryAnswer {
    DESCRIBED(StoryAnswer)
    std::string accepted;  // such as Story/Errand
    bool running = false;
    int stages = 0;  // of the accepted mission that are through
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

/// Places of missions that nobody can walk to from where the hero is: a mistake in the authored data. Challenges bring
/// the hero to theirs, and have cameras in the air.
std::string DescribeUnreachable(IObjectResolver& game, std::string_view) {
    const Vector3 from = game.Resolve<IPlayerProvider>()->Player()->Body()->Position();
    const NavigationFilter filter = NavMeshUtility::WalkableQueryFilter();
    std::string list;
    auto check = [&](const std::string& owner, const IMissionPointSetProvider& points) {
        for (const MissionPointConfig& point : points.GetAllPositions().Points) {
            Vector3 near{0};
            std::vector<Vector3> corners;
            if (Navigation::Nearest(point.position, 1, filter, near) &&
                Navigation::FindPath(from, near, filter, corners) == PathState::Complete) {
                continue;
            }
            if (Navigation::Nearest(point.position, 1, NavMeshUtility::NavigationQueryFilter(), near))
                continue;  // cars
            list += (list.empty() ? "" : ",") + JsonText(owner + ": " + point.id);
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
    return "[" + list + "]";
}

const Query s_story{"story", "the story's mission: accepted, running, stages done", &DescribeStory};
const Query s_unreachable{"unreachable", "places of missions to which nobody can walk: mistakes in the authored data",
                          &DescribeUnreachable};

Task<> Put(ScriptArguments arguments) {
    constexpr float WidestHouse = 40;  // m: he would fall through the world inside one, where nothing has a floor
    Vector3 ground{arguments.Number(0), 4, arguments.Number(1)};
    const NavigationFilter ways = NavMeshUtility::WalkableQueryFilter();
    if (!Navigation::Nearest(ground, 5, ways, ground) && !Navigation::Nearest(ground, WidestHouse, ways, ground)) {
        throw InvalidOperationError("Nobody can stand there");
    }
    Query::Game().Resolve<IPlayerRepositioningService>()->MoveToPoint(ground, Quaternion{1, 0, 0, 0});
    co_return;
}
/// Those alone who have a quarrel with him.
std::vector<IUnit*> EnemiesWithin(float radius) {
    IObjectResolver& game = Query::Game();
    const Vector3 from = game.Resolve<IPlayerProvider>()->Player()->Body()->Position();
    std::vector<IUnit*> enemies;
    for (const NpcController* npc : game.Resolve<INpcProvider>()->ActiveNPC().Items()) {
        IUnit* unit = npc->Unit();
        if (npc->Role() != NpcRole::Neutral && !unit->State()->IsDead() &&
            Distance(unit->Body()->Position(), from) < radius) {
            enemies.push_back(unit);
        }
    }
    return enemies;
}
Task<> Defeat(ScriptArguments arguments) {
    for (IUnit* enemy : EnemiesWithin(arguments.Number(0, 50))) {
        enemy->State()->Attributes()->TryApply(UnitAttributesUtility::Dying);
        enemy->DeathHandler()->RequestDeath("Script");
    }
    co_return;
}
/// With stick and fist, as a new player would: at the nearest one, until all lie or the time is up.
Task<> Fight(ScriptArguments arguments) {
    constexpr float Reach = 1.4f;                   // m
    constexpr float Blow = 0.3f, LastBlow = 0.08f;  // s between presses, and of one
    const std::string stick = InputAction::Find("Move")->Bindings.front().Path;
    const std::string fist = InputAction::Find("Attack")->Bindings.front().Path;
    const float end = Clock::Time() + arguments.Number(1, 60);
    for (std::vector<IUnit*> left = EnemiesWithin(arguments.Number(0, 50)); !left.empty();
         left = EnemiesWithin(arguments.Number(0, 50))) {
        IUnit* hero = Query::Game().Resolve<IPlayerProvider>()->Player();
        if (hero->State()->IsDead()) throw InvalidOperationError("The hero has lost the fight");
        if (Clock::Time() > end) throw InvalidOperationError("The fight does not end");
        const Vector3 at = hero->Body()->Position();
        const IUnit* nearest = *std::ranges::min_element(
            left, {}, [&at](const IUnit* enemy) { return Distance(enemy->Body()->Position(), at); });
        const Vector3 way = nearest->Body()->Position() - at;
        const Vector3 look = CameraUtility::Main()->GetTransform().Forward();
        const Vector2 ahead = Normalized(Vector2(look.x, look.z)), direction = Normalized(Vector2(way.x, way.z));
        const Vector2 push(direction.x * ahead.y - direction.y * ahead.x, Dot(direction, ahead));
        InputControls::Write(stick, Length(way) > Reach ? push : Vector2{0});
        InputControls::Write(fist, Length(way) < 2 * Reach && std::fmod(Clock::Time(), Blow) < LastBlow);
        co_await EndOfFrame{};
    }
    InputControls::Write(stick, Vector2{0});
    InputControls::Write(fist, false);
}
const ScriptStep s_fight{"fight", "[RADIUS] [SECONDS]",
                         "fights with stick and fist, as a new player would, until nobody within this distance stands",
                         &Fight};
/// So many missions of the story count as won, without their rewards, and the hero stands in the street again.
Task<> SkipStory(ScriptArguments arguments) {
    IObjectResolver& game = Query::Game();
    game.Resolve<SignalBus>()->Fire(MissionRestartSignal{MissionRestartReason::RestartMission});
    IReadOnlyReactiveProperty<bool>& isRunning = game.Resolve<IGlobalActivitiesProvider>()->IsMissionRunning();
    co_await Until{[&isRunning] { return !isRunning.Value(); }};  // the one under way has failed by then
    auto* progress = game.Resolve<IMissionChainProgressService>();
    const MissionChainId story = game.Resolve<MissionChainsDatabase>()->GetAllChains().front().ChainId();
    for (int left = static_cast<int>(arguments.Number(0)); left > 0; --left) {
        if (!progress->HasAcceptedMission()) progress->AcceptMission(story);
        progress->CompleteMission({});
    }
    co_await Seconds{3};
}
const ScriptStep s_skipStory{"skipStory", "MISSIONS", "so many missions of the story count as won", &SkipStory};
const ScriptStep s_put{"put", "X Z", "puts the hero down there, on the ground", &Put};
const ScriptStep s_defeat{"defeat", "[RADIUS]",
                          "everybody within this distance who has a quarrel with the hero falls dead", &Defeat};

}  // namespace
}  // namespace game
