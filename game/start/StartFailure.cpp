#include "game/start/StartFailure.h"

#include <string>
#include <utility>

#include "engine/base/Log.h"
#include "engine/container/Container.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "engine/ui/Windows.h"

namespace game {
namespace {

using namespace engine;

bool s_hasHappened = false;
const ResetHook s_reset{[] { s_hasHappened = false; }};

struct StartFailureView : Component {
    Text* reason = nullptr;
    DESCRIBED(StartFailureView)
};
DESCRIBE(StartFailureView, reason)

std::string TextOf(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& known) {
        return known.what();
    } catch (...) {
        return "Unknown error";
    }
}

}  // namespace

bool StartFailure::HasHappened() { return s_hasHappened; }

void StartFailure::Show(const std::exception_ptr& error) {
    Log::Exception(error, "The game can't start");
    if (std::exchange(s_hasHappened, true)) return;
    SceneObject* canvas = SceneObject::CreateCanvas("StartFailure");
    canvas->KeepAcrossScenes();
    canvas->Get<Canvas>()->Order = 1000;
    Container::StopServices();  // they need whatever is missing
    try {
        SceneObject* window = Windows::Make("StartFailureView", &canvas->GetTransform());
        window->Get<StartFailureView>()->reason->SetText(TextOf(error));
    } catch (const std::exception&) {  // the windows themselves are damaged
        SceneObject* plain = SceneObject::Create("Reason", &canvas->GetTransform());
        plain->GetUiTransform()->Stretch();
        plain->Add<Text>()->SetText("The game can't start: " + TextOf(error));
    }
}

}  // namespace game
