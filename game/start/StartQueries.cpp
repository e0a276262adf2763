// Queries for play scripts about the start and the windows.
#include "engine/base/TypeName.h"
#include "engine/container/Query.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "game/start/GameStateMachine.h"
#include "game/start/StartFailure.h"
#include "game/ui/services/IViewNavigationTrackingService.h"

namespace game {
namespace {

std::optional<std::string> DescribeState(IObjectResolver& game, std::string_view) {
    if (StartFailure::HasHappened()) return "Failed";
    const std::vector<GameStateMachine*> machines = game.ResolveAll<GameStateMachine>();  // none before the start
    const IExitableState* state = machines.empty() ? nullptr : machines[0]->ActiveState();
    if (state == nullptr) return {};
    return std::string(ShortNameOf(typeid(*state)));
}

std::vector<std::string> ShownBelow(const char* root) {
    std::vector<std::string> names;
    for (const SceneObject* object : Scene::Kept().Roots()) {
        if (object->Name() != root) continue;
        for (int i = 0; i < object->GetTransform().ChildCount(); ++i) {
            const SceneObject& window = object->GetTransform().Child(i)->Object();
            if (window.IsActive()) names.push_back(window.Name());
        }
    }
    return names;
}

struct WindowAnswer {
    DESCRIBED(WindowAnswer)
    std::optional<std::string> current;
    std::vector<std::string> screens, popups;
};
DESCRIBE(WindowAnswer, current, screens, popups)

WindowAnswer DescribeWindow(IObjectResolver& game, std::string_view) {
    const std::vector<IViewNavigationTrackingService*> tracking = game.ResolveAll<IViewNavigationTrackingService>();
    WindowAnswer answer{.screens = ShownBelow("Screens"), .popups = ShownBelow("Popups")};
    if (!tracking.empty()) answer.current = tracking[0]->CurrentViewName();
    return answer;
}

const Query s_state{"state", "the start-up state", &DescribeState};
const Query s_window{"window", "the current screen and the windows over it", &DescribeWindow};

}  // namespace
}  // namespace game
