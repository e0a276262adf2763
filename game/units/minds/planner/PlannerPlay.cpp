// Lets play scripts query the planners, and switch on a memory for plans that the game itself doesn't use.
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "game/units/minds/planner/GoalPlannerManager.h"
#include "game/units/minds/planner/GoalPlannerManagerSettings.h"

namespace game {
namespace {

Task<> RememberPlans(ScriptArguments) {
    auto* settings = Query::Game().Resolve<GoalPlannerManagerSettings>();
    settings->Planner.UseCachedPlans = settings->AsyncPlanner.UseCachedPlans = true;
    co_return;
}
const ScriptStep s_rememberPlans{
    "rememberPlans", "", "people who know a plan for their goal use it again instead of searching for a new one",
    &RememberPlans};

struct PlansAnswer {
    DESCRIBED(PlansAnswer)
    int waiting = 0;            // requests
    int known = 0, reused = 0;  // after rememberPlans
};
DESCRIBE(PlansAnswer, waiting, known, reused)

PlansAnswer DescribePlans(IObjectResolver& game, std::string_view) {
    const SolvedPlanStorage& solved = game.Resolve<GoalPlannerManager>()->SolvedPlans();
    return {.waiting = GoalPlannerManager::Waiting(), .known = solved.Known(), .reused = solved.Reused()};
}
const Query s_plans{"plans", "how many are waiting for a plan, and how often a known one was used again",
                    &DescribePlans};

}  // namespace
}  // namespace game
