// What play scripts ask of the start, and of the windows.
#include "engine/base/JsonWriter.h"
#include "engine/base/TypeName.h"
#include "engine/container/Query.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "game/start/GameStateMachine.h"
#include "game/start/StartFailure.h"
#include "game/ui/services/IViewNavigationTrackingService.h"

namespace game {
namespace {

std::string DescribeState(IObjectResolver& game, std::string_view) {
    if (StartFailure::HasHappened()) return "\"Failed\"";
    const std::vector<GameStateMachine*> machines = game.ResolveAll<GameStateMachine>();  // none before the start
    const IExitableState* state = machines.empty() ? nullptr : machines[0]->ActiveState();
    return state == nullptr ? "null" : JsonText(ShortNameOf(typeid(*state)));
}

std::string ShownBelow(const char* root) {
    std::string names;
    for (const SceneObject* object : Scene::Kept().Roots()) {
        if (object->Name() != root) continue;
        for (int i = 0; i < object->GetTransform().ChildCount(); ++i) {
            const SceneObject& window = object->GetTransform().Child(i)->Object();
            if (window.IsActive()) names += (names.empty() ? "" : ", ") + JsonText(window.Name());
        }
    }
    return "[" + names + "]";
}
std::string DescribeWindow(IObjectResolver& game, std::string_view) {
    const std::vector<IViewNavigationTrackingService*> tracking = game.ResolveAll<IViewNavigationTrackingService>();
    return "{\"current\": " + (tracking.empty() ? "null" : JsonText(tracking[0]->CurrentViewName())) +
           ", \"screens\": " + ShownBelow("Screens") + ", \"popups\": " + ShownBelow("Popups") + "}";
}

const Query s_state{"state", "the state of the start", &DescribeState};
const Query s_window{"window", "the screen that is shown, and what lies over it", &DescribeWindow};

}  // namespace
}  // namespace game
