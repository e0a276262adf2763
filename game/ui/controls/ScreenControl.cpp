#include "game/ui/controls/ScreenControl.h"

#include "engine/input/InputControls.h"

namespace game {

DESCRIBE(ScreenControl)

void ScreenControl::SendValue(Vector2 value) {
    if (!ControlPath().empty()) InputControls::Write(ControlPath(), value);
}

}  // namespace game
