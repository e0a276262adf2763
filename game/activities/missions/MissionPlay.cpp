// Lets play scripts run a mission on its own, outside the story.
#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "engine/program/Script.h"
#include "engine/scene/Assets.h"
#include "game/activities/challenges/ChallengesConfigurations.h"
#include "game/activities/missions/IMission.h"
#include "game/activities/missions/IMissionEntity.h"
#include "game/activities/missions/configurations/MissionChainsDatabase.h"
#include "game/activities/missions/configurations/MissionConfig.h"
#include "game/activities/missions/launchMethods/LaunchMethodConfigs.h"
#include "game/units/conditions/IConditionConfig.h"

namespace game {
namespace {

// Written by Run and read by the "mission" query. The last outcome stays here until another
// mission starts, so a script can ask for it later.
std::string s_state = "None";  // Preparing, Playing, Won, Left, or the reason for losing
// Start replaces it for each mission, because a source that has been cancelled would end the next
// mission too.
CancellationSource s_leaving;

// Takes one mission through preparing, playing and clearing, and records each step in s_state. The
// progress of the chains is not touched.
Task<> Run(IMissionFactory* factory, IMissionEntityFactory* entities, const MissionConfig* config, int stage,
           CancellationToken token) {
    s_state = "Preparing";
    // If this is cancelled, the mission clears itself.
    const auto prepared =
        co_await Quiet(factory->CreateAndPrepareAsync(GameplayActivityType::Challenge, *config, stage, token));
    // Nothing came back, so there is no mission to clear here.
    if (!prepared) {
        s_state = "Left";
        co_return;
    }
    const std::shared_ptr<IMission> mission = *prepared;
    s_state = "Playing";
    const std::optional<MissionResponse> response = co_await Quiet(mission->StartAsync(token));
    // An empty response means that the mission was left. It counts as not won, and is told apart
    // from a loss below by testing response itself.
    const bool isWon = response && response->Status == MissionStatus::CompleteWithSuccess;
    // Entities are forcibly cleared unless the mission was won. The empty token is deliberate: the
    // script's own token may be cancelled by now and would cut the clearing short.
    co_await mission->ClearAndDestroyAsync(!isWon,
                                           isWon      ? MissionClearReason::Complete
                                           : response ? MissionClearReason::Fail
                                                      : MissionClearReason::Restart,
                                           {});
    co_await entities->UnloadAsync();
    // Set last, so that a script that sees an outcome can rely on the clearing and unloading being
    // over.
    s_state = isWon ? "Won" : response ? std::string(NameOf(response->FailReason)) : "Left";
}

// Doesn't wait for the mission: Run is let go with Forget, and scripts follow it through the
// query. The optional second argument is passed on as the number of completed stages, so 2 begins
// with the third stage and the default 0 with the first.
Task<> Start(ScriptArguments arguments) {
    const auto* config = Assets::Load<MissionConfig>(arguments.Text(0));
    s_leaving = CancellationSource();
    IObjectResolver& game = Query::Game();
    Run(game.Resolve<IMissionFactory>(), game.Resolve<IMissionEntityFactory>(), config,
        static_cast<int>(arguments.Number(1, 0)), s_leaving.Token())
        .Forget();
    co_return;
}
// Just signals the cancellation; Run does the clearing and then reports "Left".
Task<> Leave(ScriptArguments) {
    s_leaving.Cancel();
    co_return;
}
const ScriptStep s_leave{"leaveMission", "", "quits the mission that a script started", &Leave};
const ScriptStep s_mission{"mission", "CONFIG [STAGE]", "starts a mission at once, wherever the hero is", &Start};

std::string DescribeMission(IObjectResolver&, std::string_view) { return JsonText(s_state); }
// condition and launch stay empty for an entry that has none.
struct MissionPlan {
    DESCRIBED(MissionPlan)
    std::string mission, condition, launch;
    std::vector<std::string> stages, actions;
};
DESCRIBE(MissionPlan, mission, condition, launch, stages, actions)

std::vector<MissionPlan> DescribePlans(IObjectResolver& game, std::string_view) {
    std::vector<MissionPlan> plans;
    // Shared by chain missions and challenges, whose entries have the same form. Condition and
    // launch method are optional and checked for null.
    auto add = [&plans](const MissionDatabaseEntry& entry) {
        MissionPlan& plan = plans.emplace_back();
        plan.mission = entry.MissionConfig->Id.Text();
        if (entry.IsAvailableCondition != nullptr) plan.condition = entry.IsAvailableCondition->Name();
        if (entry.LaunchMethod != nullptr) plan.launch = entry.LaunchMethod->Name();
        for (const auto& stage : entry.MissionConfig->Stages) plan.stages.push_back(stage->StageName());
        for (const auto& [id, action] : entry.MissionConfig->Actions.Actions.Items()) {
            plan.actions.push_back(id + ": " + action->Name());
        }
    };
    // Walks the whole database, so missions that the player can't get at present, such as disabled
    // or completed ones, are listed too. Challenges follow after all chains.
    for (const MissionChainDatabaseEntry& chain : game.Resolve<IMissionChainsDatabase>()->GetAllChains()) {
        std::ranges::for_each(chain.missions, add);
    }
    std::ranges::for_each(game.Resolve<IChallengeConfigurationSet>()->GetAllChallenges(), add);
    return plans;
}
const Query s_plans{"missionPlans", "the stages, conditions and actions of all missions and challenges",
                    &DescribePlans};
const Query s_query{"mission", "the state of the mission that a script started", &DescribeMission};

}  // namespace
}  // namespace game
