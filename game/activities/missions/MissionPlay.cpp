// What play scripts do with a mission by itself, outside of the story.
#include "engine/base/Errors.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "engine/scene/Assets.h"
#include "game/activities/missions/IMission.h"
#include "game/activities/missions/configurations/MissionConfig.h"

namespace game {
namespace {

std::string s_state = "None";  // Preparing, Playing, Won, or why it was lost

Task<> Run(IMissionFactory* factory, const MissionConfig* config, int stage) {
    s_state = "Preparing";
    const std::shared_ptr<IMission> mission =
        co_await factory->CreateAndPrepareAsync(GameplayActivityType::Challenge, *config, stage, {});
    s_state = "Playing";
    const MissionResponse response = co_await mission->StartAsync({});
    const bool isWon = response.Status == MissionStatus::CompleteWithSuccess;
    co_await mission->ClearAndDestroyAsync(true, isWon ? MissionClearReason::Complete : MissionClearReason::Fail, {});
    s_state = isWon ? "Won" : NameOf(response.FailReason);
}

Task<> Start(ScriptArguments arguments) {
    const auto* config = Assets::Load<MissionConfig>(arguments.Text(0));
    Run(Query::Game().Resolve<IMissionFactory>(), config, static_cast<int>(arguments.Number(1, 0))).Forget();
    co_return;
}
const ScriptStep s_mission{"mission", "CONFIG [STAGE]", "starts a mission, at once and wherever the hero is", &Start};

std::string DescribeMission(IObjectResolver&, std::string_view) { return JsonText(s_state); }
const Query s_query{"mission", "how the mission that was started by a script stands", &DescribeMission};

}  // namespace
}  // namespace game
