// Lets play scripts start and query free-play events.
#include "engine/container/EntryPoints.h"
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
const Query s_freePlayEvent{"freePlayEvent", "whether a free-play event is running", &IsEventRunning};

/// Starts the first configured event at once, or switches the regular ones off.
Task<> PlayEvent(ScriptArguments arguments) {
    if (arguments.Count() > 0 && arguments.Text(0) == "never") {
        // Disposing the system cancels its loop and drops its subscriptions. The cast to a
        // reference throws std::bad_cast if the resolved object is not disposable.
        dynamic_cast<IDisposable&>(*Query::Game().Resolve<IFreePlayEventsSystem>()).Dispose();
        co_return;
    }
    const auto events = Query::Game().Resolve<IFreePlayEventsConfiguration>()->FreePlayEvents();
    // Static, so the event outlives this function, which returns without waiting for it to end.
    static std::shared_ptr<IFreePlayEvent> s_event;
    // Needs at least one configured event, as front() on an empty span is undefined.
    s_event = Query::Game().Resolve<IFreePlayEventsFactory>()->Create(*events.front());
    // Played outside FreePlayEventsSystem, so the progress counting, statistics and OnStopped
    // found there take no part.
    s_event->PlayAsync(CancellationToken()).Forget();
    co_return;
}
const ScriptStep s_playEvent{"freePlayEvent", "[never]",
                             "starts a free-play event as soon as possible, or turns them off", &PlayEvent};

}  // namespace
}  // namespace game
