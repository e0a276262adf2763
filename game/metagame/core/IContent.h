#pragma once
#include "game/metagame/core/IMatchable.h"

namespace game {

/// Something that can be granted.
class IContent : public IMatchable<IContent>, public ICloneable<IContent> {};
/// Content that can be owned once.
class IUniqueContent : public IContent {};
/// Content that can lie in the city as a pickup.
class IWorldLootContent : public IUniqueContent {};

}  // namespace game
