#pragma once
#include <string>

#include "game/common/statistics/EventData.h"

namespace game {

/// In the form the back-ends expect: without spaces, ordered by key, in plain ASCII.
std::string ToJson(const EventData& data);

}  // namespace game
