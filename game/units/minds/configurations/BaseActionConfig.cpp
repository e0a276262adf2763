#include "game/units/minds/configurations/BaseActionConfig.h"

#include "engine/scene/Assets.h"

namespace game {

DESCRIBE(BaseActionConfig, baseCost)

std::string BaseActionConfig::Name() const { return std::string(Assets::NameOf(dynamic_cast<const void*>(this))); }

}  // namespace game
