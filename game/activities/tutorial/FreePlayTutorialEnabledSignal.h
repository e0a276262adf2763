#pragma once

namespace game {

struct FreePlayTutorialEnabledSignal {};

}  // namespace game
