#pragma once
#include "game/Velmora/Common/Metagame/Core/IMatchable.h"

namespace game {

/// How an item becomes available.
class IAvailabilityCondition : public IMatchable<IAvailabilityCondition> {};

}  // namespace game
