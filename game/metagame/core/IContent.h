#pragma once
#include "game/metagame/core/IMatchable.h"

namespace game {

/// Something that can be granted.
class IContent : public IMatchable<IContent>, public ICloneable<IContent> {};
/// Content that can be owned once.
class IUniqueContent : public IContent {};
/// Content that may lie in the city to be picked up.
class IWorldLootContent : public IUniqueContent {};

}  // namespace game
