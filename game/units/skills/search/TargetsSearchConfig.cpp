#include "game/units/skills/search/TargetsSearchConfig.h"

namespace game {

DESCRIBE(TargetsSearchConfig, DistanceFactor, AngleFactor, ForwardType)

}  // namespace game
