// What play scripts do with free-play events, and ask of them.
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "game/activities/freeplay/FreePlayEventsConfig.h"
#include "game/activities/freeplay/IFreePlayEventsSystem.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"

namespace game {
namespace {

bool IsEventRunning(IObjectResolver& game, std::string_view) {
    return game.Resolve<IGlobalActivitiesProvider>()->IsFreePlayEventRunning().Value();
}
const Query s_freePlayEvent{"freePlayEvent", "whether an event of the free play goes on", &IsEventRunning};

/// The first of them, beside those that come by themselves.
Task<> PlayEvent(ScriptArguments) {
    const auto events = Query::Game().Resolve<IFreePlayEventsConfiguration>()->FreePlayEvents();
    static std::shared_ptr<IFreePlayEvent> s_event;
    s_event = Query::Game().Resolve<IFreePlayEventsFactory>()->Create(*events.front());
    s_event->PlayAsync(CancellationToken()).Forget();
    co_return;
}
const ScriptStep s_playEvent{"freePlayEvent", "", "an event of the free play begins as soon as it can", &PlayEvent};

}  // namespace
}  // namespace game
