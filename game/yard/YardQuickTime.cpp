// Buttons that come up one after another and must be pressed in time: content/config/YardQuickTime.json.
#include <memory>
#include <string>

#include "engine/base/JsonWriter.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "engine/scene/Assets.h"
#include "game/activities/quicktime/IQuickTimeEvent.h"
#include "game/activities/quicktime/QuickTimeEventConfiguration.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/quickTimeEvents/QuickTimeEventsPopupViewModel.h"

namespace game {
namespace {

// Runs a quick-time event and remembers how it went. Begin shows the popup, creates the event and
// starts it, then ends without waiting for the player. The event's handlers write the outcome into
// the shared s_trial, where the query reads it.
struct Trial : Lifetime {
    std::shared_ptr<IQuickTimeEvent> Event;
    std::string Result = "None";  // Running, Complete, Failed
};
Trial s_trial;

Task<> Begin(ScriptArguments) {
    IObjectResolver& game = Query::Game();
    game.Resolve<IWindowProvider>()->GetPopup<QuickTimeEventsPopupViewModel>(true)->Show().Execute(nullptr);
    s_trial.Event =
        game.Resolve<IQuickTimeEventFactory>()->Create(*Assets::Load<QuickTimeEventConfiguration>("YardQuickTime"));
    s_trial.Result = "Running";
    // Both handlers are added, and Result is set to Running, before Start, so that an outcome
    // reported during Start is neither missed nor overwritten.
    s_trial.Event->OnComplete().Add({&s_trial, [] { s_trial.Result = "Complete"; }});
    s_trial.Event->OnFailed().Add({&s_trial, [] { s_trial.Result = "Failed"; }});
    s_trial.Event->Start();
    co_return;
}
const ScriptStep s_begin{"yardQuickTime", "", "shows buttons that the player must press quickly", &Begin};

// Answers None until the first Begin; afterwards the last outcome stays until the next one.
std::string Describe(IObjectResolver&, std::string_view) { return JsonText(s_trial.Result); }
const Query s_result{"yardQuickTime", "whether the player pressed the buttons in time", &Describe};

}  // namespace
}  // namespace game
