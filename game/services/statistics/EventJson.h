#pragma once
#include <string>

#include "game/common/statistics/EventData.h"

namespace game {

/// As the back-ends read it: without blanks, in the order of the keys, in plain ASCII.
std::string ToJson(const EventData& data);

}  // namespace game
