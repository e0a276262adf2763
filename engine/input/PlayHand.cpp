#include "engine/input/PlayHand.h"

#include "engine/base/Errors.h"
#include "engine/input/InputAction.h"
#include "engine/loop/FrameLoop.h"

namespace engine {
namespace {

PlayHand* s_used = nullptr;
const ResetHook s_reset{[] { s_used = nullptr; }};

const InputAction& Action(const std::string& name) {
    const InputAction* action = InputAction::Find(name);
    if (action == nullptr) throw KeyNotFoundError("There is no input action \"" + name + "\"");
    return *action;
}

}  // namespace

void PlayHand::Hold(const std::string& action, bool isDown) { Action(action).Play({isDown ? 1 : 0, 0}); }
void PlayHand::Push(Vector2 stick) { Action("Move").Play(stick); }
void PlayHand::Turn(Vector2 movement) { Action("Look").Play(movement); }

PlayHand& PlayHand::Now() {
    static auto& controls = *new PlayHand;
    return s_used != nullptr ? *s_used : controls;
}
void PlayHand::Use(PlayHand* hand) { s_used = hand; }

}  // namespace engine
