#pragma once
#include "game/metagame/core/IMatchable.h"

namespace game {

/// How an item becomes available.
class IAvailabilityCondition : public IMatchable<IAvailabilityCondition> {};

}  // namespace game
