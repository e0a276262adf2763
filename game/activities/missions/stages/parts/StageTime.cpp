#include "game/activities/missions/stages/parts/StageTime.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Math.h"

namespace game {

std::string StageTime::ToText(float seconds) {
    const int whole = engine::Truncate(std::max(seconds, 0.0f));
    return engine::Format("{0:D2}:{1:D2}", whole / 60 % 60, whole % 60);
}

}  // namespace game
